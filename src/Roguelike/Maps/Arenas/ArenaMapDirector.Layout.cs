using Content.Props;

namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>One arena, built or being built.</summary>
    internal sealed class Layout
    {
        public required int Wave { get; init; }

        public required int Seed { get; init; }

        public required RouteAddress Node { get; init; }

        public required RouteNode Kind { get; init; }

        /// <summary>None means open ground.</summary>
        public required ArenaMap? Map { get; init; }

        public required Place Frame { get; init; }

        /// <summary>The gate of the arena before, when it is built beyond one.</summary>
        public required ExitGate? Beyond { get; init; }

        /// <summary>The way in, then the ways out.</summary>
        public required IReadOnlyList<PassageSpot> Spots { get; init; }

        /// <summary>Where the reward chest stands, in the arena's frame, and whether that is not its usual place.</summary>
        public required Vector3 Hoard { get; init; }

        public required bool HoardMoved { get; init; }

        public SceneObject? Root { get; set; }

        public List<ArenaPassage> Passages { get; } = [];

        /// <summary>The gate that the party came through, behind it.</summary>
        public ExitGate? WayBack { get; set; }

        public IEnumerator<bool> Work { get; set; } = null!;

        public IReadOnlyList<Gap> Gaps { get; set; } = [];

        /// <summary>The palisade with these gaps, until it is put up.</summary>
        public Mesh? Stockade { get; set; }

        public GroundRoads.Set? Roads { get; set; }

        public bool Done { get; set; }

        public bool Driven { get; set; }

        public int Obstacles { get; set; }

        public int Frames { get; set; }

        public double StagedMs { get; set; }

        public string MapName => Map?.Name ?? "open";
    }
}
