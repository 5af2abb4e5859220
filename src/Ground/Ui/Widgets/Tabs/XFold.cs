namespace Dravo.Client;

/// <summary>A part of a screen that an <see cref="XUIPopupController"/> folds and unfolds.</summary>
public sealed class XFold : XUIBehaviour;
