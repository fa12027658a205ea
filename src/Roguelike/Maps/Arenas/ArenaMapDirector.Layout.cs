using Content.Props;

namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>One arena, built or being built.</summary>
    internal sealed class Layout
    {
        public required int Wave { get; init; }

        public required int Seed { get; init; }

        /// <summary>The arena's place on the route map. <see cref="Kind"/> is what the party finds there.</summary>
        public required RouteAddress Node { get; init; }

        public required RouteNode Kind { get; init; }

        /// <summary>Null for open ground.</summary>
        public required ArenaMap? Map { get; init; }

        public required Place Frame { get; init; }

        /// <summary>The gate of the previous arena beyond which this one is built, if there is one.</summary>
        public required ExitGate? Beyond { get; init; }

        /// <summary>The way in, followed by the ways out.</summary>
        public required IReadOnlyList<PassageSpot> Spots { get; init; }

        /// <summary>Position of the hoard in the arena's frame. <see cref="HoardMoved"/> tells whether that isn't its usual place.</summary>
        public required Vector3 Hoard { get; init; }

        public required bool HoardMoved { get; init; }

        public SceneObject? Root { get; set; }

        public List<ArenaPassage> Passages { get; } = [];

        /// <summary>The gate behind the party, through which it came.</summary>
        public ExitGate? WayBack { get; set; }

        /// <summary>Builds the arena, a step with each move.</summary>
        public IEnumerator<bool> Work { get; set; } = null!;

        public IReadOnlyList<FenceGap> Gaps { get; set; } = [];

        /// <summary>The mesh of the palisade with these gaps, until it is put up.</summary>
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
