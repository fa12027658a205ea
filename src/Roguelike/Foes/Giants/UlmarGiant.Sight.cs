namespace Roguelike.Foes;

/// <summary>The sight of a one-eyed giant. He loses a target that leaves the cone in front of him, until he finds it again.</summary>
public sealed partial class UlmarGiant
{
    /// <summary>Degrees to either side that a one-eyed giant sees.</summary>
    private const float VisionHalfAngle = 55;

    /// <summary>Seconds after which he finds a lost target in any case.</summary>
    private const float MaxBlindSeconds = 2.75f;

    /// <summary>Seconds for which he then sees it wherever it goes. The same holds after a blow that has struck him.</summary>
    private const float RevealSeconds = 1;

    /// <summary>Factor for the speed at which he turns while he searches.</summary>
    private const float SearchTurnRate = .6f;

    /// <summary>Indices in <see cref="OneEyedTells"/>.</summary>
    private const byte Lost = 0, Searches = 1, Found = 2;

    private static readonly (string Text, Colour Colour)[] OneEyedTells =
        [("LOST SIGHT", new(.8f, .85f, .7f)), ("?", new(.8f, .85f, .7f)), ("THERE!", new(1, .6f, .35f))];

    private bool oneEyed, blind, searching;
    private Vector3 lastSeenAt;
    private float oneEyedSeconds, oneEyedBlindSeconds;
    private double nextBlindTell, blindSince, revealedUntil, nextVisionReport;
    private int blindActs;

    public bool IsOneEyed => oneEyed;

    public bool IsBlind => blind;

    public static void PlayOneEyedTell(Vector3 at, byte which)
    {
        var (text, colour) = OneEyedTells[which % OneEyedTells.Length];
        DamagePopup.SpawnText(at, text, colour);
    }

    public bool CanSee(Vector3 point)
    {
        var offset = OffsetTo(point);
        return !oneEyed || offset.Length() <= .1f || Angles.Between(Forward, offset) <= VisionHalfAngle;
    }

    /// <summary>
    /// Returns the way to the target, or to the place where he saw it last. Called once a frame, since it also decides whether he loses
    /// or finds the target.
    /// </summary>
    private Vector3 LastSeenOffset(Vector3 toTarget)
    {
        if (!oneEyed || Target == null) return toTarget;
        var facing = Ground.Flat(Forward);
        if (Clock.Now < revealedUntil || toTarget == default || facing == default
            || Angles.Between(facing, toTarget) <= VisionHalfAngle)
        {
            lastSeenAt = Target.Position;
            if (blind) Reacquire("seen");
            return toTarget;
        }
        if (!blind) LoseSight();
        else if (Clock.Now - blindSince >= MaxBlindSeconds)
        {
            Reacquire("capped");
            return toTarget;
        }
        else if (Clock.Now >= nextBlindTell) Tell(Searches);
        if (searching) return toTarget;
        var toLast = OffsetTo(lastSeenAt);
        if (blindActs == 0 && toLast.Length() > .5f) return toLast;
        searching = true;
        Log.Info("[Roguelike] one-eyed searching");
        return toTarget;
    }

    private void LoseSight()
    {
        blind = true;
        searching = false;
        blindSince = Clock.Now;
        blindActs = IsAttacking ? 1 : 0;
        Tell(Lost);
        Log.Info("[Roguelike] one-eyed lost sight");
    }

    private void Reacquire(string how)
    {
        blind = searching = false;
        if (how != "seen")
        {
            revealedUntil = Clock.Now + RevealSeconds;
            if (Target != null) lastSeenAt = Target.Position;
        }
        Tell(Found);
        Log.Info($"[Roguelike] one-eyed found its target ({how})");
    }

    private void Tell(byte which)
    {
        nextBlindTell = Clock.Now + 1.6f;
        CoopFx.Show(CoopFx.Kind.OneEyedTell, TellPoint, 0, which, reliable: true);
    }

    private void CountLostSight()
    {
        oneEyedSeconds += Clock.Delta;
        if (blind) oneEyedBlindSeconds += Clock.Delta;
        if (Clock.Now < nextVisionReport) return;
        nextVisionReport = Clock.Now + 3;
        ReportVision();
    }

    private void ReportVision()
    {
        if (oneEyedSeconds <= .01f) return;
        Log.Info(
            $"[Roguelike] one-eyed blind {oneEyedBlindSeconds:F1}s of {oneEyedSeconds:F1}s "
            + $"({100 * oneEyedBlindSeconds / oneEyedSeconds:F0}%)");
    }
}
