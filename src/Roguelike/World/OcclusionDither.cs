namespace Roguelike.World;

/// <summary>
/// Fades the things between the camera and the hero, and large ones near the camera that hide the fight around him, but nothing else.
/// Things of one piece thin out evenly, since their inside would show if they were cut; land and walls open only in front of him. All
/// others have a twin of their material that can't fade, which is cheaper to draw.
/// </summary>
public static partial class OcclusionDither
{
    private const string Keyword = "RL_NO_DITHER";

    /// <summary>Metres from corner to corner up to which a thing thins out as one piece. Trees always do.</summary>
    private const float OnePieceSize = 9;

    /// <summary>Metres of a cell's side in the grid by which things near the line of sight are found.</summary>
    private const float Cell = 8;

    private static readonly Dictionary<long, List<Entry>> Grid = [];
    private static readonly List<Entry> Entries = [], Trees = [];
    private static readonly HashSet<Renderer> Known = [], Swaying = [];
    private static readonly Dictionary<Material, Material?> Twins = [];
    private static readonly Dictionary<Material, Material> Originals = [];

    /// <summary>Forgets the things of the last scene, and from now on checks the line of sight before each picture.</summary>
    public static void Reset()
    {
        Stop();
        Entries.Clear();
        Grid.Clear();
        Trees.Clear();
        faded.Clear();
        Known.Clear();
        Twins.Clear();
        Originals.Clear();
        lastEye = new(float.PositiveInfinity);   // nothing has been seen yet that could fade gradually
        Camera.BeforeDraw += Watch;
    }

    public static void Stop() => Camera.BeforeDraw -= Watch;

    /// <summary>Registers the things that can fade, under a new arena or in the whole scene.</summary>
    public static void Collect(Transform? root)
    {
        Entries.RemoveAll(static entry => entry.Renderer == null);
        Known.RemoveWhere(static renderer => renderer == null);
        var added = 0;
        foreach (var renderer in root != null ? root.Owner.GetAllInChildren<MeshRenderer>(true) : Find.All<MeshRenderer>(true))
            if (renderer.Enabled && !Known.Contains(renderer) && TryAdd(renderer)) added++;

        Swaying.Clear();
        foreach (var tree in FoliageMotion.Trees) Swaying.Add(tree.Renderer);
        Grid.Clear();
        Trees.Clear();
        // Things that have thinned out stay in the list until they are whole again.
        faded.RemoveAll(static entry => entry.Renderer == null || entry.Faded);
        foreach (var entry in Entries)
        {
            entry.Measure();
            entry.Moves = Swaying.Contains(entry.Renderer);
            if (entry.Faded) faded.Add(entry);
            if (entry.Moves) Trees.Add(entry);
            else AddToCells(entry);
        }
        lastRefresh = Clock.Frame - TreeRefresh;
        Log.Info(
            $"[OcclusionDither] {(root != null ? root.Name : "scene")}: {added} fading renderers taken, "
            + $"{Entries.Count} candidates ({Trees.Count} trees), {Originals.Count} twin materials");
    }

    /// <summary>Registers an object that was set down after its arena had been built, such as a hoard.</summary>
    public static void Add(SceneObject late)
    {
        foreach (var renderer in late.GetAllInChildren<MeshRenderer>(includeInactive: true))
        {
            if (Known.Contains(renderer) || !TryAdd(renderer)) continue;
            var entry = Entries[^1];
            entry.Measure();
            AddToCells(entry);
            faded.Add(entry);
        }
    }

    /// <summary>Called when a thing has come to rest in another place, such as an opened door. It would fade for its old place otherwise.</summary>
    public static void Measure(Renderer moved)
    {
        if (Entries.Find(entry => entry.Renderer == moved) is not { } entry) return;
        entry.Measure();
        AddToCells(entry);
    }

    /// <summary>Returns the material that looks the same but never fades, or null for one that can't fade anyway.</summary>
    public static Material? Twin(Material? material)
    {
        if (material?.Shader is not { } shader) return null;
        if (Twins.TryGetValue(material, out var twin)) return twin;
        if (shader.Keywords.Contains(Keyword) && !material.HasKeyword(Keyword))
        {
            twin = new(material) { Name = $"{material.Name} (no dither)" };
            twin.SetKeyword(Keyword, true);
            Originals[twin] = material;
        }
        Twins[material] = twin;
        return twin;
    }

    /// <summary>Returns the other material of a pair that <see cref="Twin"/> made.</summary>
    public static Material? Partner(Material? material) =>
        Twin(material) ?? (material is null ? null : Originals.GetValueOrDefault(material));

    private static bool TryAdd(MeshRenderer renderer)
    {
        var fading = renderer.Materials;
        if (!fading.Any(static material => Twin(material) is not null)) return false;
        Known.Add(renderer);
        Entries.Add(new(renderer, fading, [.. fading.Select(static material => Twin(material) ?? material)]));
        return true;
    }

    private static void AddToCells(Entry entry)
    {
        var (low, high) = (CellOf(entry.Box.Low), CellOf(entry.Box.High));
        for (var x = low.X; x <= high.X; x++)
            for (var z = low.Z; z <= high.Z; z++)
            {
                ref var cell = ref CollectionsMarshal.GetValueRefOrAddDefault(Grid, Key(x, z), out _);
                (cell ??= []).Add(entry);
            }
    }

    private static (int X, int Z) CellOf(Vector3 at) => ((int)MathF.Floor(at.X / Cell), (int)MathF.Floor(at.Z / Cell));

    private static long Key(int x, int z) => (long)x << 32 | (uint)z;

    /// <summary>A thing that can fade, with both sets of its materials.</summary>
    private sealed class Entry(MeshRenderer renderer, Material?[] fading, Material?[] plain)
    {
        private readonly bool canThin = Array.TrueForAll(fading, static worn => worn is null || worn.Has(Thinned));
        private OcclusionGroup? group;
        private Vector2 standing;

        public MeshRenderer Renderer { get; } = renderer;

        /// <summary>Bounds of the thing, or of its whole group.</summary>
        public Bounds Box { get; private set; }

        /// <summary>Whether it is a swaying tree, whose box never stays the same.</summary>
        public bool Moves { get; set; }

        public bool Faded { get; private set; } = true;

        /// <summary>Share of the thing that has disappeared.</summary>
        public float Thinning { get; private set; }

        public bool IsOnePiece => canThin && (Moves || Box.Size.Length() < OnePieceSize);

        public bool ShowsFight => group == null || group.ShowsFight;

        /// <summary>Number of the last pass that checked it.</summary>
        public int Seen { get; set; }

        public void Measure()
        {
            Box = Renderer.Bounds;
            group = Renderer.Owner.GetInParents<OcclusionGroup>(includeInactive: true);
            if (group == null) return;
            foreach (var part in group.Owner.GetAllInChildren<MeshRenderer>(true)) Box = Box.With(part.Bounds);
        }

        public void SwapMaterials(bool fades)
        {
            Faded = fades;
            Renderer.Materials = fades ? fading : plain;
        }

        /// <summary>Lets a share of the thing disappear, and moves there by no more than the given change. Returns whether it has got there.</summary>
        /// <param name="stays">The shares of a tree's trunk and of its crown that stay even so.</param>
        public bool Thin(float wanted, Vector2 stays, float mostChange)
        {
            if (Thinning == 0 && wanted == 0) return true;
            standing = Thinning == 0 ? stays
                : new(Smooth.Toward(standing.X, stays.X, mostChange), Smooth.Toward(standing.Y, stays.Y, mostChange));
            // What is left of a thing at the camera would cover the whole picture, so that goes at once.
            Thinning = wanted > MaxThinning ? wanted : Smooth.Toward(Thinning, wanted, mostChange);
            Renderer.Write(Thinned, Thinning > 0 ? new(Thinning) : null);
            if (Moves) Renderer.Write(Standing, Thinning > 0 ? new(standing, 0, 0) : null);
            return Thinning == wanted && (Thinning == 0 || standing == stays);
        }
    }
}
