using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Battlefield.Land.Maps;

namespace Battlefield.Land;

/// <summary>A land as walkers know it, without its looks: its form, what grows and stands on it, and where there is a way through.</summary>
internal sealed class Landscape
{
    /// <summary>
    /// Metres around the village of a player's own map within which no field wall or tree stands. They could close its gate, and the
    /// map's author couldn't know why. Landmarks never do, and would look broken if parts of them were missing.
    /// </summary>
    private const float ClearRadius = 19;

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
            Growth growth = new(Form, country, fields, landmarks, country.Seed);
            if (!BattleMap.IsFile(battle.Name)) return (fields, landmarks, growth);
            foreach (var home in Form.Yards.Where(yard => Form.Map[yard.Cell.X, yard.Cell.Z].HasVillage))
                foreach (var things in (List<PlacedMesh>[])[fields.Things, growth.Trees])
                    things.RemoveAll(thing => Vector2.Distance(thing.At, home.At) < ClearRadius);
            return (fields, landmarks, growth);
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

    public WalkGround Ground => Game.Await(ground);
}
