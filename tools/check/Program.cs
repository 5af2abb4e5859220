using Dravo.Rules;

// Prints what is wrong with the content folder in the form that builds and editors know as errors.
try
{
    IReadOnlyList<string> errors = DataChecks.Run(GameData.Load(args[0]));
    foreach (string error in errors) Console.WriteLine($"content: error DATA: {error}");
    return errors.Count == 0 ? 0 : 1;
}
catch (GameDataException e)
{
    Console.WriteLine($"content: error DATA: {e.Message}");
    return 1;
}
