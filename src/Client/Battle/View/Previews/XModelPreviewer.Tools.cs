/*
 * Drives the previewer by code to try out effects, walk through models and write pictures to disk.
 * The walks are routines that show a model, wait a second for it to load and go on to the next.
 */
namespace Dravo.Client;

/// <summary>For looking through models; no screen calls these.</summary>
public sealed partial class XModelPreviewer
{
    private const int FormEffects = 6;
    private const int Monsters = 30;

    /// <summary>Gives the model one of the form effects.</summary>
    public void SetHueFx()
    {
        string id = "FXXT" + (GlobalManager.GetRandomRangeInt(0, FormEffects - 1) + 1);
        // InitFX leaves out entries whose "ot" has passed, so the time is set far ahead.
        SetFx(JsonTree.Create("form", JsonTree.Create("id", id, "ot", new DateTime(2099, 1, 1, 0, 0, 0, DateTimeKind.Utc))));
    }

    /// <summary>Keeps the picture of the shown object in the player's folder.</summary>
    public void SavePng()
    {
        if (m_loadModel.value is { } shown) SavePng(shown.Name);
    }

    /// <summary>All heroes, a second each.</summary>
    public IEnumerator Test()
    {
        Log.Info("start model preview test");
        foreach (ObjectRow hero in ConfigManager.tables.Rows<ObjectRow>().Where(static row => row.MainActor && row.Type == "hero"))
        {
            PreviewModel(hero.ResPath, 1, "");
            yield return new WaitSeconds(1);
        }
        Log.Info("end  model preview test");
    }

    public void SaveMonsterPng() => StartRoutine(SaveMonsters());

    private IEnumerator SaveMonsters()
    {
        for (int i = 1; i <= Monsters; i++)
        {
            string path = $"monster_{i:00}";
            // Without a clip to begin with, each monster opens with Idle, so the pictures are
            // alike in pose.
            prefixAnimName = "";
            PreviewModel(path, 1, "");
            yield return new WaitSeconds(1);
            // Taken only after the wait, as the load runs over several frames. The first round
            // writes "icon_monster_01.png".
            SavePng("icon_" + path);
        }
    }

    private void SavePng(string name)
    {
        // Without a camera or a data folder nothing is written and nothing is logged.
        if (!m_camera.IsAlive() || World.Current.Device.DataFolder is not { } folder) return;
        CameraScreenCapture capture = m_camera.Object.GetComponent<CameraScreenCapture>() ?? m_camera.Object.AddComponent<CameraScreenCapture>();
        capture.SaveRenderTexture(Path.Combine(folder, name + ".png"));
    }
}
