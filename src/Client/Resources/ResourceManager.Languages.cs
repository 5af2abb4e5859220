namespace Dravo.Client;

public sealed partial class ResourceManager
{
    /// <summary>Loads the pack named after a language; yields "ok" or what went wrong.</summary>
    public static IEnumerator DownloadLocalizationResourcePack(string language)
    {
        IWaitForLoad? job = ResourcePackManager.instance.LoadResourcePackAsync(language, false);
        m_curStartStage = job;
        while (job is { isLoadOver: false }) yield return job;
        yield return job is { state: IWaitForLoad.STATE.ERROR } ? job.error : "ok";
    }
}
