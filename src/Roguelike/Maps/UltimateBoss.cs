namespace Roguelike.Maps;

/// <summary>A boss that waits at the end of a route of its own, with the lines that tell of it.</summary>
/// <param name="FightReady">Whether it may be met at all.</param>
/// <param name="Glory">What its fall is worth.</param>
/// <param name="TrailSign">The emblem carved along its route.</param>
/// <param name="FallLine">Told with the glory.</param>
/// <param name="TrailProgress">Told with the nodes taken and the length of the route.</param>
public sealed record UltimateBoss(
    string Id,
    string Name,
    bool FightReady,
    int Glory,
    string? OwnDrop,
    string TrailSign,
    string Herald,
    string FallLine,
    string TrailProgress,
    string TrailComplete);
