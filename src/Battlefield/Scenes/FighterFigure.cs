using Battlefield.Audio;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Content.Armies;
using Content.Strongholds.Camps;

namespace Battlefield.Scenes;

/// <summary>Shows a fighter as a body in the battle's army, and has it follow his actions.</summary>
[OnlyOne]
public sealed class FighterFigure : Component, IFeedbackTarget, IShotSoundSource
{
    private Fighter fighter = null!;
    private FighterView? figure;
    private float health = 1;

    /// <summary>Kind of body. Templates set it.</summary>
    public FighterKind Kind { get; set; }

    public bool IsUpright => figure is { IsAlive: true };

    public string Shots => Kind == FighterKind.Slinger ? "slingSounds" : "archerSounds";

    /// <summary>Makes the body flash and swell. This may happen before the fighter's first frame.</summary>
    public void Feel(in FeedbackPulse what)
    {
        Enlist();
        figure!.Flash(what.Flash, what.Seconds);
        figure.PulseSize(what.Swells, FeedbackPulse.Pulse);
    }

    protected override void OnStart()
    {
        Enlist();
        // Wounds from before the fighter was first seen cause no reaction now.
        figure!.Health = health = fighter.Health.NormalizedHealth;
        if (Get<BossMutation>().OrNull() is { } mutation)
        {
            mutation.Mutated += ShowMutation;
            if (mutation.Current is { } known) ShowMutation(known);
        }
        fighter.BlowBegun += Strike;
        fighter.BlowLanded += SpawnSplinter;
        fighter.Died += Fall;
        // A fighter can die in the frame in which he appears, and a returning player also gets those who have just died.
        if (fighter.IsDead) Fall();
    }

    protected override void OnUpdate()
    {
        if (figure is null || !figure.IsAlive) return;
        if (!fighter.IsAttacking) figure.Rest();
        var now = fighter.Health.NormalizedHealth;
        if (now == health) return;
        if (now < health) figure.ShowHit(health - now, -Transform.Forward);
        figure.Health = health = now;
    }

    protected override void OnDestroy()
    {
        if (fighter == null) return;
        var destination = Get<Enemy>().OrNull() is { } raider
            ? FindVillageEnteredBy(raider).OrNull()?.RecallDestination
            : Get<Warrior>().OrNull()?.Destination;
        if (destination != null)
        {
            if (destination.Get<CampLook>().OrNull() is { } camp) figure!.Enter(destination.Position, camp.Tent, float.PositiveInfinity);
            else figure!.Enter(destination.Position, destination.Transform.Position);
        }
        fighter.BlowBegun -= Strike;
        fighter.BlowLanded -= SpawnSplinter;
        fighter.Died -= Fall;
    }

    /// <summary>Returns the village that a raider may have got into. Guests don't know where he was sent, but he is beside it.</summary>
    private Village? FindVillageEnteredBy(Enemy raider)
    {
        if (raider.TargetVillage.OrNull() is { } target) return target;
        List<Village> all = [];
        Owner.Scene.Find(all);
        return all.MinBy(village => Ground.DistanceSquared(village.Transform.Position, Transform.Position));
    }

    private void Enlist()
    {
        if (figure is not null) return;
        fighter = Get<Fighter>()!;
        figure = ArmyView.Of(this).Enlist(Kind, Transform, TeamColours.Of(fighter.Target.Membership.Value));
    }

    private void ShowMutation(BossMutationKind kind)
    {
        if (figure is not null) figure.Mutation = BossMutationKind.All.ToList().IndexOf(kind);
    }

    private void Strike() => figure?.Attack(fighter.AttackPeriod, fighter.BlowMoment);

    /// <summary>Breaks a splinter off a wall that a blow meets.</summary>
    private void SpawnSplinter()
    {
        // Metres before the line at which walls begin within which a blow meets them, and behind it at which it does.
        const float reach = 1.6f, depth = .3f;
        // On a guest's machine the fighter himself is on no field.
        if (BattleArena.Of(this).OrNull() is not { } arena || Kind is FighterKind.Archer or FighterKind.Slinger) return;
        foreach (var wall in arena.Structures)
        {
            var distance = Ground.Distance(wall.Position, Transform.Position) - wall.Radius;
            var at = Transform.Position + Transform.Forward * (MathF.Max(distance, 0) + depth);
            if (distance < reach && wall.IsHostileTo(fighter.Target.Team) && Ground.Distance(wall.Position, at) < wall.Radius)
                ArmyView.Of(this).ShowWallHit(at + new Vector3(0, 1.1f, 0), Transform.Forward);
        }
    }

    private void Fall() => figure?.Die(-Transform.Forward);
}
