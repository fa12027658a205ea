using System.Numerics;
using Content.Armies;
using Content.Lights;
using Content.Shaders;
using Content.Strongholds.Fire;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>Building in the scene, in its owner's colour, with windows and torches that are lit at night.</summary>
public sealed class Structure : Component
{
    /// <summary>Radius in metres and brightness of a torch's light.</summary>
    private const float TorchRadius = 7.5f, TorchBrightness = 1.6f;

    /// <summary>Factor by which the walls are brighter while they shine.</summary>
    private const float FlashBrightness = 1.8f;

    private static readonly PropertyId Glow = "_NightWindowColor";
    private static readonly Dictionary<Colour, Material> Dyed = [];

    private static readonly Lazy<Material> Openings = new(static () =>
        new(ContentShaders.Find("Varrow/Openings"), "Openings") { Instancing = true });

    private static readonly ValueBlock Warm = Windows(new(5.5f, 2.5f, .55f, 1)), Dark = Windows(new(0, 0, 0, 1));

    private MeshRenderer? body, cloth, openings, torches;
    private Routine? flashing;
    private LocalLightSource? lights;

    /// <summary>Banner of its owner. All its dyed cloth is one mesh.</summary>
    public Banner Banner
    {
        get;
        set
        {
            field = value;
            if (cloth != null) cloth.Material = Dye(value.Drapery);
        }
    }

    = Banner.Nobody;

    /// <summary>Whether its windows and torches are lit at night.</summary>
    public bool IsLit
    {
        get;
        set
        {
            field = Lights.Enabled = value;
            if (torches != null) torches.Enabled = value;
            if (openings != null) openings.Write(value ? Warm : Dark);
        }
    }

    = true;

    /// <summary>Meshes that the building consists of.</summary>
    internal Model Model { get; private set; } = null!;

    private LocalLightSource Lights
    {
        get
        {
            if (lights == null) lights = Add<LocalLightSource>();
            return lights;
        }
    }

    /// <summary>Adds a light besides the torches, for the ground at the building's foot. Its place is relative to the building.</summary>
    public void Light(in LocalLight lamp) => Lights.Lights.Add(lamp with { At = Transform.PointToWorld(lamp.At) });

    /// <summary>Lets the walls shine in a colour for a moment. Further calls are ignored until that is over.</summary>
    public void Flash(Colour colour, float seconds)
    {
        if (flashing is null or { IsDone: true }) flashing = Run(Shine(colour, seconds));
    }

    /// <summary>Whether the building is visible, and not only its shadow. While it rises or falls, its walls are shown in pieces.</summary>
    internal bool IsWhole
    {
        set
        {
            body!.Shadows = value ? ShadowMode.On : ShadowMode.Only;
            if (cloth != null) cloth.Shadows = body.Shadows;
            if (openings != null) openings.Enabled = value;
            if (torches != null) torches.Enabled = value;
        }
    }

    /// <summary>Shows the building in pieces, which the shader "Varrow/Rubble" moves from now on.</summary>
    internal Material Break(Transform under)
    {
        IsWhole = false;
        Material stone = new(ContentShaders.Find("Varrow/Rubble"), "Rubble") { Colour = Banner.Drapery };
        stone.Set("_Stone", Walls.Model.Solid.Texture!);
        stone.Set("_Start", Clock.ToShaderTime(Clock.Now));
        under.Show(Model.Rubble, stone).Shadows = ShadowMode.Off;
        return stone;
    }

    /// <summary>Creates the building's meshes and lights.</summary>
    internal void Raise(Model model)
    {
        Model = model;
        body = Transform.Show(model.Body, Walls.Model.Solid);
        if (model.Cloth.Positions.Length > 0) cloth = Transform.Show(model.Cloth, Dye(Banner.Drapery));
        if (model.Openings.Positions.Length > 0) openings = Transform.ShowUnshadowed(model.Openings, Openings.Value);
        if (model.Torches.Positions.Length > 0) torches = Transform.ShowUnshadowed(model.Torches, Blaze.Torches);
        foreach (var torch in model.Lamps) Light(new(torch, TorchRadius, TorchBrightness, torch.X));
    }

    private IEnumerator<Wait> Shine(Colour colour, float seconds)
    {
        ValueBlock shining = new();
        shining.Set("_Color", Walls.Model.Solid.Colour * colour * FlashBrightness);
        body!.Write(shining);
        try
        {
            yield return Wait.Seconds(seconds);
        }
        finally
        {
            if (body != null) body.ClearValues();
        }
    }

    private static ValueBlock Windows(Vector4 glow)
    {
        ValueBlock block = new();
        block.Set(Glow, glow);
        return block;
    }

    private static Material Dye(Colour drapery)
    {
        if (!Dyed.TryGetValue(drapery, out var material))
            Dyed[drapery] = material = new(ContentShaders.Find("Varrow/Cloth"), "Cloth") { Colour = drapery, Instancing = true };
        return material;
    }
}
