using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Battlefield.Land.Maps;

namespace Battlefield.Land;

/// <summary>A land as walkers know it, without its looks: its form, what grows and stands on it, and where there is a way through.</summary>
internal sealed class Landscape
{
    private readonly Task<WalkGround> ground;

    /// <summary>Made by whoever needs it first, since a battle begins to be built with its form and its ground alone.</summary>
    private readonly Lazy<(Fields Fields, Landmarks Landmarks, Growth Growth)> cover;

    public Landscape(BattleMap battle)
    {
        (Battle, Form) = (battle, new(battle));
        var country = battle.Country;
        cover = new(() =>
        {
            Fields fields = new(Form, country, 4);
            Landmarks landmarks = new(Form, country, fields, country.Seed);
            return (fields, landmarks, new(Form, country, fields, landmarks, country.Seed));
        });
        ground = Task.Run(() => DiskCache.Get(battle, () => WalkGroundBuilder.Of(Form, country.WaterHeight, Structures, Growth)));
    }

    public BattleMap Battle { get; }

    public LandForm Form { get; }

    public Fields Fields => cover.Value.Fields;

    public Landmarks Landmarks => cover.Value.Landmarks;

    public Growth Growth => cover.Value.Growth;

    /// <summary>Walls and everything else that people have built.</summary>
    public List<PlacedMesh> Structures => [.. Fields.Things, .. Landmarks.Things];

    public WalkGround Ground => ground.Result;
}
