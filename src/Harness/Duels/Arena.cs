using System.Numerics;
using Application.Abilities;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Domain.Combat.Artillery;
using SharedKernel.Identifiers;

namespace Harness.Duels;

/// <summary>An arena that nobody watches, and whoever leads its villages.</summary>
internal sealed class Arena
{
    private readonly ArtilleryStrikeSpawner artillery;

    public Arena(string name, int seed)
    {
        Chance.Seed(seed);
        Game.Load(name);
        Game.Step();
        Game.Step();
        Rules = Find.First<ArenaMatch>() ?? throw new ArgumentException($"Villages don't fight each other in \"{name}\".");
        Rules.Add<LastNight>();
        (Towers, Camps) = (Find.All<Tower>(), Find.All<EnemyCamp>());
        Seats = [.. Rules.Villages.Select((village, place) => new Seat(place, village, this))];
        Trial.Apply(this);
        var strikes = new SceneObject("Strikes").Add<ArtilleryStrikeExecutionComponent>();
        strikes.Configure(Find.First<Commander>()!.ArtilleryEffect!, actor => Seats[int.Parse($"{actor}"[5..])].Village.TeamId);
        artillery = new(new EngineRandomSource(), strikes);
    }

    public ArenaMatch Rules { get; }

    public Tower[] Towers { get; }

    public EnemyCamp[] Camps { get; }

    public Seat[] Seats { get; }

    /// <summary>Lets shells fall, as the ability does that every player has.</summary>
    public void Strike(int place, Vector3 at) => artillery.Schedule(
        PlayerId.Parse($"seat-{place}"), AbilityCatalog.Artillery.EffectId, new(at.X, at.Y, at.Z), AbilityCatalog.Artillery.TargetingRadius,
        ArtilleryBarrageSchedule.Create(6, 5, 2));
}
