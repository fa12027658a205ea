namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Seconds for which the body slides, and for which it later sinks into the ground.</summary>
    private const float SlideSeconds = .4f, SinkSeconds = .55f;

    /// <summary>Metres that the body sinks.</summary>
    private const float SinkDepth = .9f;

    protected override void Fall()
    {
        Gore.ThrallKilled(Owner);
        JuiceKit.PlayThrallDeath(At + Vector3.UnitY, VoiceSeed);
        Log.Info(LogMarkers.ThrallSlain);
        AnyFell?.Invoke(this);
        Run(FallRoutine());
    }

    /// <summary>Flings the dead thrall back, lets him lie, and sinks him into the ground.</summary>
    private IEnumerator<Wait> FallRoutine()
    {
        if (Walker != null) Walker.Enabled = false;
        var fling = FlingDirection();
        BloodSplats.Kill(At, fling, Transform.Scale.Y);
        // He may die in the middle of a leap, or in the hands of a hero, who then puts him on the ground.
        var (hop, floor) = (0f, MathF.Min(At.Y, 0));
        var drop = At.Y - floor;
        for (var elapsed = 0f; elapsed < SlideSeconds; elapsed += Clock.Delta)
        {
            var t = elapsed / SlideSeconds;
            // A low arc: the body rises by .45 metres and is down again at the end.
            var height = 1.8f * t * (1 - t) - drop * t * t;
            var next = At + fling * (9 * (1 - t) * (1 - t) * Clock.Delta);
            Transform.Position = next with { Y = MathF.Max(next.Y + height - hop, floor) };
            hop = height;
            yield return Wait.Frame;
        }
        Transform.Position = At with { Y = floor };
        JuiceKit.SlamDust(At, .3f);
        ImpactFx.Footfall(At, 1.2f);
        yield return Wait.Seconds(.55f);
        for (var sunk = 0f; sunk < SinkSeconds;)
        {
            var step = MathF.Min(Clock.Delta, SinkSeconds - sunk);
            sunk += step;
            Transform.Position -= Vector3.UnitY * (step * (SinkDepth / SinkSeconds) * (sunk / SinkSeconds) * 2);
            yield return Wait.Frame;
        }
        ImpactFx.DeathPuff(At + Vector3.UnitY * .5f, .6f);
        Vanish();
    }

    private Vector3 FlingDirection()
    {
        var knockback = Get<KnockbackReceiver>();
        if (knockback != null && Clock.Now - knockback.LastHitTime < .2f && knockback.LastHitDirection.LengthSquared() > .5f)
            return knockback.LastHitDirection;
        var hero = SceneQuery.Nearest<PlayerController>(At);
        var away = hero != null ? -OffsetTo(hero.Transform.Position) : default;
        return away.LengthSquared() > .01f ? away.Unit() : -Forward;
    }
}
