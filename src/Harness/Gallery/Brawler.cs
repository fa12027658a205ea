using System.Numerics;
using Content.Armies;
using Engine.Navigation;

namespace Harness.Gallery;

/// <summary>Runs to the nearest foe and strikes him, which is enough to show how an army looks.</summary>
internal sealed class Brawler : Component
{
    /// <summary>
    /// Metres a second, metres of reach and of the body's radius, seconds from blow to blow, and points of damage and health.
    /// </summary>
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
    private double nextSearchAt, blowLandsAt;

    private bool IsAlive => health > 0;

    public static void Join(ArmyView army, Crowd crowd, FighterKind kind, int side, Vector3 position)
    {
        var brawler = new SceneObject(kind.ToString()).Add<Brawler>();
        brawler.Transform.Place(position, Rotations.About(Vector3.UnitY, side * 180));
        (brawler.army, brawler.side, brawler.health) = (army, side, Traits[kind].Health);
        brawler.fighter = army.Enlist(kind, brawler.Transform, side == 0 ? Banner.First : Banner.Foes, kind == FighterKind.Warlord ? 1 : null);
        brawler.walker = brawler.Add<Walker>();
        (brawler.walker.Side, brawler.walker.Radius) = (side, Traits[kind].Girth * 1.05f);
        brawler.walker.Speed = Traits[kind].Speed * brawler.dice.Between(.92f, 1.08f);
        brawler.walker.Enter(crowd, position, 12);
        Everyone.Add(brawler);
    }

    protected override void OnUpdate()
    {
        if (health <= 0) return;
        var traits = Traits[fighter.Kind];
        if (Clock.Now > nextSearchAt || foe == null || !foe.IsAlive)
        {
            foe = Everyone.Where(other => other.IsAlive && other.side != side)
                .MinBy(other => Vector3.DistanceSquared(other.Transform.Position, Transform.Position) * dice.Between(1, 1.3f));
            nextSearchAt = Clock.Now + dice.Between(.5f, 1.1f);
        }
        if (foe == null)
        {
            walker.Stopped = true;
            fighter.Rest();
            return;
        }
        var toFoe = foe.Transform.Position - Transform.Position;
        var isInReach = toFoe.Length() < traits.Reach + traits.Girth + Traits[foe.fighter.Kind].Girth + .2f;
        walker.Stopped = isInReach;
        if (!isInReach)
        {
            walker.LookTarget = null;
            walker.SendTo(foe.Transform.Position);
            fighter.Rest();
            blowLandsAt = 0;
            return;
        }
        walker.LookTarget = foe.Transform.Position;
        if (blowLandsAt == 0) blowLandsAt = Clock.Now + fighter.Attack(traits.Period * dice.Between(.9f, 1.1f));
        if (Clock.Now < blowLandsAt) return;
        blowLandsAt = Clock.Now + fighter.Attack(traits.Period);
        if (fighter.Kind is FighterKind.Archer or FighterKind.Slinger)
            Arrow.Loose(army, fighter.Kind, Transform.Position + new Vector3(0, 1.5f, 0), foe.Transform);
        foe.TakeBlow(traits.Damage, toFoe);
    }

    private void TakeBlow(float damage, Vector3 direction)
    {
        health -= damage * dice.Between(.7f, 1.3f);
        var fullHealth = Traits[fighter.Kind].Health;
        fighter.ShowHit(damage / fullHealth, direction);
        fighter.Health = health / fullHealth;
        if (health > 0) return;
        fighter.Die(direction);
        walker.Leave();
        Owner.Destroy(2.5f);
    }

    protected override void OnDestroy() => Everyone.Remove(this);
}
