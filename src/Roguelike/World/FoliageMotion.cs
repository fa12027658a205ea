using Content.Plants;

namespace Roguelike.World;

/// <summary>Trees and grass that sway, bend around walkers and shake when struck.</summary>
public static partial class FoliageMotion
{
    /// <summary>The shaders of plants that haven't been adopted yet.</summary>
    public const string VarrowFoliageShader = "Zododiza/LowPolyFoliage", StorybookShader = "Varrow/Storybook Matte";

    private static readonly PropertyId[] SwayValues = ["_HeightRef", "_WindStrength", "_WindSpeed", "_WindMax", "_PushStrength"];
    private static readonly Dictionary<Material, Material> FlowerVariants = [];

    private static Material? lowMaterial, treeMaterial;
    private static Shader? flowerShader;

    public enum Kind
    {
        Other = 0,
        Low = 1,
        Tree = 2,
    }

    /// <summary>All standing trees that sway.</summary>
    public static List<Tree> Trees { get; } = [];

    /// <summary>Grass, flowers, ferns and bushes that give way.</summary>
    public static List<Renderer> LowPlants { get; } = [];

    /// <summary>Begins anew for a scene, with the materials and the shader that its plants get.</summary>
    public static void Reset(Material? low, Material? tree, Shader? flowers)
    {
        (lowMaterial, treeMaterial, flowerShader) = (low, tree, flowers);
        Trees.Clear();
        LowPlants.Clear();
        FlowerVariants.Clear();
        (Rustles, Shakes) = (0, 0);
        ResetFeed();
    }

    /// <summary>Lets the plants under an object sway from now on, or all plants if it is null. Returns the number of renderers.</summary>
    public static int Adopt(SceneObject? root)
    {
        if (lowMaterial is null || treeMaterial is null || DeveloperSettings.Adopt.Is("off")) return 0;
        var count = 0;
        var everything = root != null ? root.GetAllInChildren<MeshRenderer>(includeInactive: true) : Find.All<MeshRenderer>(includeInactive: true);
        foreach (var renderer in everything)
        {
            var shader = renderer.Material?.Shader?.Name;
            if (shader == StorybookShader)
            {
                if (renderer.Mesh?.Name.Contains("Flower", StringComparison.Ordinal) == true && AdoptFlower(renderer)) count++;
                continue;
            }
            var kind = shader == VarrowFoliageShader ? Classify(renderer.Mesh?.Name ?? renderer.Name) : Kind.Other;
            if (kind == Kind.Other) continue;
            renderer.Material = kind == Kind.Tree ? treeMaterial : lowMaterial;
            if (kind == Kind.Tree) Trees.Add(MakeTree(renderer, renderer.Mesh));
            else LowPlants.Add(renderer);
            count++;
        }
        return count;
    }

    public static bool AdoptFlower(Renderer flower)
    {
        if (flowerShader is null) return false;
        flower.Materials = [.. flower.Materials.Select(static original => original is null ? null : MakeSwaying(original))];
        LowPlants.Add(flower);
        return true;
    }

    public static Kind Classify(string name) =>
        Flora.IsLow(name) ? Kind.Low : Flora.HasTreeName(name) ? Kind.Tree : Kind.Other;

    /// <summary>Measures where the trees stand after an arena has moved.</summary>
    public static void Refresh(Vector3 arenaCentre)
    {
        Prune();
        foreach (var tree in Trees) tree.Measure(arenaCentre);
    }

    /// <summary>Forgets plants that are gone.</summary>
    public static void Prune()
    {
        Trees.RemoveAll(static tree => tree.Renderer == null);
        LowPlants.RemoveAll(static plant => plant == null);
    }

    /// <summary>Returns the tree whose trunk is nearest, seen from above, among those that are shown.</summary>
    public static Tree? NearestTree(Vector3 at, float range)
    {
        Nearest<Tree> nearest = new(at, range);
        foreach (var tree in Trees)
            if (tree.IsShown) nearest.Weigh(tree, tree.Trunk);
        return nearest.Found;
    }

    private static Material MakeSwaying(Material original)
    {
        if (FlowerVariants.TryGetValue(original, out var variant)) return variant;
        variant = new(original) { Name = $"{original.Name} (sway)", Shader = flowerShader, Instancing = true };
        foreach (var value in SwayValues) variant.Set(value, lowMaterial!.Float(value));
        FlowerVariants[original] = variant;
        return variant;
    }
}
