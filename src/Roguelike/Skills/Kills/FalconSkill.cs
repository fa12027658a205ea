using Content.Props;

namespace Roguelike.Skills;

/// <summary>A falcon dives on the nearest foe every few seconds, and the hero then hits that foe harder for a while.</summary>
public sealed class FalconSkill : SkillBehaviour
{
    private const float MarkSeconds = 4, DiveSeconds = .45f;

    /// <summary>Metres from the hero within which the falcon finds a foe.</summary>
    private const float SearchRange = 18;

    private static readonly Colour Gold = new(.95f, .85f, .5f);

    private CombatTargetComponent? marked;
    private double markUntil, nextDive;

    /// <summary>Returns the seconds between two dives.</summary>
    public static int SecondsAt(int level) => Math.Max(4, 8 - (level - 1));

    public static float BonusAt(int level) => .25f + .1f * (level - 1);

    protected override void OnInstalled() => nextDive = Clock.Now + 3;

    protected override void Subscribe() => Events.AddDamageScaler(DamageScale);

    protected override void Unsubscribe() => Events.RemoveDamageScaler(DamageScale);

    protected override void OnUpdate()
    {
        if (Hero.IsDead || Clock.Now < nextDive) return;
        marked = Hostiles.Nearest(At, Body, SearchRange);
        nextDive = Clock.Now + (marked == null ? 1 : SecondsAt(Level));
        if (marked == null) return;
        markUntil = Clock.Now + MarkSeconds;
        Run(AttackPrey(marked));
    }

    private float DamageScale(CombatTargetComponent victim) =>
        ReferenceEquals(victim, marked) && Clock.Now < markUntil ? 1 + BonusAt(Level) : 1;

    internal static IEnumerator<Wait> Dive(Vector3 start, CombatTargetComponent prey)
    {
        SceneObject bird = new("Lachin");
        var renderer = bird.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Falcon.Mesh, AnimatedBody.Skin);
        try
        {
            for (var elapsed = 0f; elapsed < DiveSeconds; elapsed += Clock.Delta)
            {
                var aim = prey != null ? prey.AimPoint.Position : start - Vector3.UnitY * 4;
                bird.Transform.Place(Vector3.Lerp(start, aim, elapsed / DiveSeconds), Rotations.Look(aim - start));
                yield return Wait.Frame;
            }
        }
        finally
        {
            // Also runs when the hero's player leaves the party meanwhile.
            bird.Destroy();
        }
    }

    private IEnumerator<Wait> AttackPrey(CombatTargetComponent prey)
    {
        var start = At + Vector3.UnitY * 7 - 3 * Hero.Transform.Forward;
        CoopFx.Send(CoopFx.Kind.Falcon, start, RoguelikeNetworkManager.IdOf(prey), reliable: true);
        yield return Wait.For(Dive(start, prey));
        if (prey == null || !prey.IsAlive) yield break;
        ShowTextOver(prey, "MARKED", Gold);
        ShimmerOn(prey, Gold, MarkSeconds);
        JuiceKit.PlayEverywhere(SharedSound.Hit, prey.AimPoint.Position);
        Log.Info("[Roguelike] falcon marked");
    }
}
