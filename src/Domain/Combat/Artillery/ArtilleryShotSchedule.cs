namespace Domain.Combat.Artillery;

/// <summary>When one shell of a barrage falls, counted from its beginning.</summary>
public readonly record struct ArtilleryShotSchedule(int Index, double ExecuteAfterSeconds);
