/*
 * Reads every JSON description in a folder at construction, but builds a model only when Find
 * first asks for its id. Later calls get the same model from a plain dictionary without a lock, so
 * callers must not use Find from several threads at once.
 */
using System.Text.Json;

namespace Dravo.Engine.Figures;

/// <summary>All figures of a folder. Each is built when it is first asked for.</summary>
public sealed class FigureCatalog
{
    private readonly FigureBuilder builder;
    private readonly Dictionary<string, FigureModel> models = [];

    public FigureCatalog(string folder, FigureBuilder builder)
    {
        this.builder = builder;
        // Keyed by the Id inside the file, not by the file's name; ToDictionary throws if two
        // files share an Id.
        Descriptions = Directory.GetFiles(folder, "*.json")
            .Order(StringComparer.Ordinal)
            .Select(Read)
            .ToDictionary(description => description.Id);
    }

    public IReadOnlyDictionary<string, FigureDescription> Descriptions { get; }

    public FigureModel Find(string id)
    {
        if (!models.TryGetValue(id, out FigureModel? model))
        {
            model = Build(id);
            // Reached only after a successful build, so a failed figure is tried again at the next
            // call.
            models.Add(id, model);
        }
        return model;
    }

    private FigureModel Build(string id)
    {
        if (!Descriptions.TryGetValue(id, out FigureDescription? description))
        {
            throw new InvalidDataException($"There is no figure '{id}'.");
        }
        try
        {
            return builder.Build(description);
        }
        catch (InvalidDataException exception)
        {
            throw new InvalidDataException($"{id}: {exception.Message}", exception);
        }
    }

    private static FigureDescription Read(string path)
    {
        try
        {
            return FigureDescription.Parse(File.ReadAllText(path));
        }
        catch (JsonException exception)
        {
            // A JSON error alone would not tell which file of the folder it came from.
            throw new InvalidDataException($"{path}: {exception.Message}", exception);
        }
    }
}
