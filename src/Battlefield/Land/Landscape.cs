using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Battlefield.Land.Maps;

namespace Battlefield.Land;

/// <summary>A land as walkers know it, without its looks: its form, what grows and stands on it, and where there is a way through.</summary>
internal sealed class Landscape
{
    private readonly Task<WalkGround> ground;

    public Landscape(BattleMap battle)
    {
        (Battle, Form) = (battle, new(battle));
        var country = battle.Country;
        Fields = new(Form, country, 4);
        Landmarks = new(Form, country, Fields, country.Seed);
        Growth = new(Form, country, Fields, Landmarks, country.Seed);
        Structures = [.. Fields.Things, .. Landmarks.Things];
        ground = Task.Run(() => WalkGroundBuilder.Of(Form, country.WaterHeight, Structures, Growth));
    }

    public BattleMap Battle { get; }

    public LandForm Form { get; }

    public Fields Fields { get; }

    public Landmarks Landmarks { get; }

    public Growth Growth { get; }

    /// <summary>Walls and everything else that people have built.</summary>
    public List<PlacedMesh> Structures { get; }

    public WalkGround Ground => ground.Result;
}
