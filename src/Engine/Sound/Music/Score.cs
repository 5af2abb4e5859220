namespace Dravo.Engine.Sound.Music;

/// <summary>A piece on paper. Places are in beats from its start.</summary>
public sealed record Score(
    PieceDescription Piece, IReadOnlyList<ScoreNote> Notes, IReadOnlyList<PlacedChord> Chords, double Beats);
