using Content.Shaders;
using Engine.Graphics;

namespace Content.InterfaceArt;

/// <summary>Materials that pictures, plates and letters are drawn with.</summary>
public sealed partial class StoneBronze
{
    private static readonly PropertyId Grain = "_Grain", Density = "_Density", Weight = "_Weight", Depth = "_Depth", Rim = "_Rim";

    private readonly Dictionary<string, Material> materials = [];

    /// <summary>
    /// Returns a material by name: "Picture" for everything but plates; "UI/StoneBronze/Surface" and "UI/StoneBronze/Input Surface" for
    /// plates. Texts have, from loud to quiet, "PvP Heading", "HUD Caption", "Emphasis Caption", "Body Text" and "Small Text", with the
    /// same prefix as plates; "World Text" has a dark rim, for what is written on the world itself.
    /// </summary>
    public Material? Material(string name) => materials.GetValueOrDefault(name);

    private void MakeMaterials(float density)
    {
        ContentShaders.Load();
        Add("Picture", "UI/Picture");
        var grain = GrainTexture();
        foreach (var (name, sunken) in new[] { ("Surface", false), ("Input Surface", true) })
        {
            var plate = Add(Plates + name, "UI/Surface");
            plate.Set(Density, density);
            plate.Set(Grain, grain);
            plate.SetKeyword("SUNKEN", sunken);
        }
        Text("PvP Heading", depth: .75f);
        Text("HUD Caption", depth: .6f);
        Text("Emphasis Caption", depth: .45f);
        Text("Body Text", weight: .06f);
        Text("Small Text", weight: .08f);
        Text("World Text", weight: .1f, rim: 2.4f);

        Material Add(string name, string shader) => materials[name] = new(Shader.Find(shader), name);

        void Text(string name, float depth = 0, float weight = 0, float rim = 0)
        {
            var material = Add(Plates + name, "UI/Letters");
            material.Set(Depth, depth);
            material.Set(Weight, weight);
            material.Set(Rim, rim);
        }
    }

    private Texture GrainTexture()
    {
        var grain = Pictures["grain"].ToTexture("grain");
        (grain.Repeats, grain.Mipmaps) = (true, true);
        return grain;
    }
}
