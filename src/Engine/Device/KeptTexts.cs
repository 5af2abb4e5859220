using System.Text.Json.Serialization;

namespace Dravo.Engine;

/// <summary>How stores are read and written. Without it the serializer studies all types that it knows, while the player waits for a window.</summary>
[JsonSerializable(typeof(Dictionary<string, string>))]
internal sealed partial class KeptTexts : JsonSerializerContext;
