/*
 * Photographs heroes' skills in live battles without a player. Each shot names four heroes, and
 * SkillShot.Save stages one battle and writes one file for each. In it the sides meet, the
 * fighters are held still, and AddRow forces one skill after another and takes a picture at each
 * moment. The rows share that battle, so each skill starts from the state in which the one before
 * left it.
 */
using Dravo.Client;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.Shots;
using Dravo.Desktop.Window;
using Dravo.Engine;
using Dravo.Engine.Shots;
using SkiaSharp;

namespace Dravo.Desktop.Sheets;

/// <summary>What the heroes' skills look like: a picture for each hero, with a row for each skill and a column for each moment.</summary>
public static class SkillSheets
{
    [Shot("skills-guardians")]
    public static SkillShot Guardians() => new("100", "101", "102", "103");

    [Shot("skills-warriors")]
    public static SkillShot Warriors() => new("108", "109", "110", "111");

    [Shot("skills-archers")]
    public static SkillShot Archers() => new("116", "117", "118", "119");

    [Shot("skills-mages")]
    public static SkillShot Mages() => new("124", "125", "126", "127");

    [Shot("skills-healers")]
    public static SkillShot Healers() => new("131", "132", "133", "134");

    [Shot("skills-rogues")]
    public static SkillShot Rogues() => new("135", "136", "137", "138");
}

public sealed record SkillShot(params string[] Heroes)
{
    private const int ActiveSkills = 4, Width = 640, Height = 270;

    /// <summary>The part of the picture in which they fight.</summary>
    private static readonly SKRect s_stage = SKRect.Create(0.12f, 0.3f, 0.8f, 0.54f);

    /// <summary>Until both sides have met.</summary>
    private const float Approach = 3;

    /// <summary>
    /// Seconds since the skill began. They have to ascend, as AddRow runs the battle by the
    /// difference between neighbours.
    /// </summary>
    private static readonly float[] s_moments = [0.6f, 0.8f, 1, 1.25f, 1.6f];

    public void Save(string path)
    {
        // The hero's id goes before the ending: people.png becomes people-100.png. A path without
        // .png would stay the same for all, and each hero would overwrite the last.
        foreach (string hero in Heroes) Save(hero, path.Replace(".png", $"-{hero}.png"));
    }

    private static void Save(string hero, string path)
    {
        using LiveBattle battle = new LiveBattle("meadow", oversampling: 1, isSimple: null, () => HeadlessBattle.Between(
            HeadlessBattle.Side("a", 30, hero, hero == "100" ? "108" : "100", "131"), HeadlessBattle.Side("b", 90, "201", "205", "217")));
        battle.Run(Approach);
        // From here on only forced skills should show, and nobody should walk out of the part that
        // is cut out.
        foreach (SceneObject fighter in battle.Battle.GetAllHeros())
        {
            fighter.GetBehaviorController()!.SetAutoUseSkill(false);
            fighter.GetBehaviorController()!.SetNoMove(true);
        }
        battle.Run(1.5f);
        using SKBitmap sheet = new SKBitmap(Width * s_moments.Length, Height * ActiveSkills, SKColorType.Rgba8888, SKAlphaType.Opaque);
        // A skill's id is the hero's with 1 to 4 behind it, such as 1001 to 1004 for hero 100.
        using (SKCanvas canvas = new SKCanvas(sheet))
            for (int skill = 0; skill < ActiveSkills; skill++) AddRow(battle, $"{hero}{skill + 1}", skill, canvas);
        PictureFile.Save(sheet, path);
        Console.WriteLine(path);
    }

    private static void AddRow(LiveBattle battle, string skill, int row, SKCanvas sheet)
    {
        CombatController caster = battle.Battle.GetHeroByUID("a0")!.GetCombatController()!;
        caster.ResetAllActiveSkillCD();
        // A refused skill is only reported. Its row is still taken and shows the battle without
        // it.
        if (caster.ForceUseSkill(skill) is null) Console.WriteLine($"{skill} can't be used");
        float now = 0;
        for (int i = 0; i < s_moments.Length; i++)
        {
            // Run takes a duration, not a point in time: 0.6, then 0.2, 0.2, 0.25 and 0.35.
            battle.Run(s_moments[i] - now);
            now = s_moments[i];
            using SKImage picture = TakePicture(battle);
            SKRect stage = SKRect.Create(s_stage.Left * picture.Width, s_stage.Top * picture.Height, s_stage.Width * picture.Width, s_stage.Height * picture.Height);
            sheet.DrawImage(picture, stage, SKRect.Create(i * Width, row * Height, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        // Gives the skill time to fade, so that it doesn't reach into the next row.
        battle.Run(1.5f);
    }

    private static SKImage TakePicture(LiveBattle battle)
    {
        GameWindow.BeginPicture();
        battle.Renderer.Draw();
        using SKBitmap picture = Canvas.Window.Read();
        GameWindow.EndPicture();
        return SKImage.FromBitmap(picture);
    }
}
