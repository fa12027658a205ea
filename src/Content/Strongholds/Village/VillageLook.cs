using System.Numerics;
using Content.Places;
using Content.Plants;
using Content.Strongholds.Fire;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Village;

/// <summary>Appearance of a player's village, 24 m wide and 21 m deep. Its gate faces the -z direction of its object.</summary>
[OnlyOne]
public sealed class VillageLook : StrongholdLook
{
    /// <summary>Radius in metres and brightness of the light over the whole village.</summary>
    private const float Radius = 32, Brightness = 3.2f;

    /// <summary>Radius in metres and brightness of each of the three lights over its houses.</summary>
    private const float HousesRadius = 25, HousesBrightness = 2.3f;

    /// <summary>Metres from one of these three lights to the next.</summary>
    private const float HousesApart = 6.7f;

    private static readonly Lazy<Model> Houses = new(static () => new("HighlandVillageVisual", MountainVillage.Build()));

    private static readonly Lazy<Material> Clay = new(static () =>
        new(Walls.Model.Solid) { Name = "Roofs", Texture = DiskCache.Get(ClayRoofTexture.Paint), Colour = Colour.White });

    private static readonly Lazy<Mesh> Bonfire = new(static () =>
        Blaze.Make(2, new Vector4(0, 0, 0, 2), new(.35f, 0, .2f, 1.5f), new(-.3f, 0, .25f, 1.6f)));

    private static readonly Lazy<Mesh> Chimney = new(static () => Puffs.Column(seed: 9, count: 10, radius: .1f, riseSpeed: .95f, puffSize: .4f));

    private SceneObject? hearths;
    private int lastBurning;

    /// <summary>
    /// Share of its health that is left. The village smokes and burns at the same values as a tower, and without any health its lights
    /// go out.
    /// </summary>
    public float Health
    {
        get;
        set
        {
            if (field == value) return;
            if (value < field)
            {
                // Each loss sets fire to the roof of the next house.
                lastBurning = (lastBurning + 1) % MountainVillage.HouseCount;
                RoofFire.Light(Standing.Transform, lastBurning);
            }
            field = value;
            ShowDamage(value, MountainVillage.SmokePlace, 3, MountainVillage.Burning);
            Standing.IsLit = value > 0;
            hearths!.SetActive(value > 0);
        }
    }

    = 1;

    /// <summary>Makes the model of the village. It takes a while, and may be called from any thread.</summary>
    public static void Prepare() => _ = (Houses.Value, Clay.Value);

    private protected override Structure Build()
    {
        var built = Houses.Value.Spawn(Transform);
        built.Transform.Show(Houses.Value.Roofs, Clay.Value).Shadows = ShadowMode.Off;
        foreach (var (kind, place, size) in MountainVillage.Trees)
            built.Transform.Show(BattleTrees.Mesh(kind), SharedMaterials.SwayingTree, place).Transform.LocalScale = new(size);
        hearths = new("Hearths", built.Transform);
        var haze = Puffs.Material(new(.5f, .49f, .5f, .5f));
        foreach (var flue in Houses.Value.Flues) hearths.Transform.ShowUnshadowed(Chimney.Value, haze, flue);
        hearths.Transform.ShowUnshadowed(Bonfire.Value, Blaze.Material, MountainVillage.Hearth);
        built.Light(new(default, Radius, Brightness));
        for (var pool = -1; pool <= 1; pool++)
            built.Light(new(new(pool * HousesApart, 1.5f, 0), HousesRadius, HousesBrightness, pool + 5));
        return built;
    }
}
