using System.Numerics;
using Content.Armies;
using Engine.Navigation;

namespace Harness.Gallery;

/// <summary>Runs to the nearest foe and strikes him, which is enough to show how an army looks.</summary>
internal sealed class Brawler : Component
{
    private static readonly Dictionary<FighterKind, (float Speed, float Reach, float Girth, float Period, float Damage, float Health)> Traits = new()
    {
        [FighterKind.Builder] = (3.8f, .7f, .42f, 1.5f, 10, 80), [FighterKind.Archer] = (4.2f, 15, .42f, 1.9f, 11, 70),
        [FighterKind.Swordsman] = (4.2f, 1, .46f, 1.25f, 15, 120), [FighterKind.Thrall] = (4, .95f, .42f, 1.3f, 10, 80),
        [FighterKind.Slinger] = (4, 12, .42f, 2.1f, 8, 60), [FighterKind.Reaper] = (3.4f, 1.3f, .6f, 2.1f, 19, 300),
        [FighterKind.Warlord] = (2.1f, 1.6f, 1.3f, 3, 60, 2600),
    };

    private static readonly List<Brawler> Everyone = [];

    private readonly Dice dice = new(Everyone.Count);
    private ArmyView army = null!;
    private FighterView fighter = null!;
    private Walker walker = null!;
    private Brawler? foe;
    private int side;
    private float health;
    private double looksAt, landsAt;

    private bool IsAlive => health > 0;

    public static void Join(ArmyView army, Crowd crowd, FighterKind kind, int side, Vector3 at)
    {
        var one = new SceneObject(kind.ToString()).Add<Brawler>();
        one.Transform.Place(at, Rotations.About(Vector3.UnitY, side * 180));
        (one.army, one.side, one.health) = (army, side, Traits[kind].Health);
        one.fighter = army.Enlist(kind, one.Transform, side == 0 ? Banner.First : Banner.Foes, kind == FighterKind.Warlord ? 1 : null);
        one.walker = one.Add<Walker>();
        (one.walker.Side, one.walker.Radius) = (side, Traits[kind].Girth * 1.05f);
        one.walker.Speed = Traits[kind].Speed * one.dice.Between(.92f, 1.08f);
        one.walker.Enter(crowd, at, 12);
        Everyone.Add(one);
    }

    protected override void OnUpdate()
    {
        if (health <= 0) return;
        var traits = Traits[fighter.Kind];
        if (Clock.Now > looksAt || foe == null || !foe.IsAlive)
        {
            foe = Everyone.Where(other => other.IsAlive && other.side != side)
                .MinBy(other => Vector3.DistanceSquared(other.Transform.Position, Transform.Position) * dice.Between(1, 1.3f));
            looksAt = Clock.Now + dice.Between(.5f, 1.1f);
        }
        if (foe == null)
        {
            walker.Stopped = true;
            fighter.Rest();
            fighter.SetIdleAct(Content.Armies.BakedPoses.FighterAct.Cheer);
            return;
        }
        var way = foe.Transform.Position - Transform.Position;
        var reaches = way.Length() < traits.Reach + traits.Girth + Traits[foe.fighter.Kind].Girth + .2f;
        walker.Stopped = reaches;
        if (!reaches)
        {
            walker.LookTarget = null;
            walker.SendTo(foe.Transform.Position);
            fighter.Rest();
            landsAt = 0;
            return;
        }
        walker.LookTarget = foe.Transform.Position;
        if (landsAt == 0) landsAt = Clock.Now + fighter.Attack(traits.Period * dice.Between(.9f, 1.1f));
        if (Clock.Now < landsAt) return;
        landsAt += traits.Period;
        landsAt = Clock.Now + fighter.Attack(traits.Period);
        if (fighter.Kind is FighterKind.Archer or FighterKind.Slinger)
            Arrow.Loose(army, fighter.Kind, Transform.Position + new Vector3(0, 1.5f, 0), foe.Transform);
        foe.TakeBlow(traits.Damage, way);
    }

    private void TakeBlow(float damage, Vector3 way)
    {
        health -= damage * dice.Between(.7f, 1.3f);
        var whole = Traits[fighter.Kind].Health;
        fighter.ShowHit(damage / whole, way);
        fighter.Health = health / whole;
        if (health > 0) return;
        fighter.Die(way);
        walker.Leave();
        Owner.Destroy(2.5f);
    }

    protected override void OnDestroy() => Everyone.Remove(this);
}
