/*
 * Updates the translation file of each given language, then prints how many texts are new or
 * changed there. Without codes it writes nothing and only lists what TranslationWork.Left finds.
 */
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Desktop;

/// <summary>Tells translators what is left to do, and brings their files up to today's English.</summary>
internal static class TextsCommand
{
    public static int Run(IReadOnlyList<string> codes)
    {
        foreach (string code in codes)
        {
            // English is what the others are translated from, so it is refused like an unknown
            // code. Files of codes before the bad one are already written by then.
            if (code == Languages.EnglishCode || !Languages.All.Any(language => language.Code == code))
            {
                Console.Error.WriteLine($"There is no language {code} to translate into.");
                return 2;
            }
            string path = GameTexts.TranslationFile(ContentFolder.Path, code);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            TranslationWork.Update(ContentFolder.Path, code).Write(path, code);
        }
        foreach ((Language language, int added, int changed) in TranslationWork.Left(ContentFolder.Path))
            if (codes.Count == 0 || codes.Contains(language.Code)) Console.WriteLine($"{language.Code,-6} {language.Name,-12} {added,5} new {changed,5} changed");
        return 0;
    }
}
