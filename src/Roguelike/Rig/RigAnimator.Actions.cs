namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Seconds in which the clips of blows and windups fade in, unless their pose has a time of its own, and that of death.</summary>
    private const float StrikeFade = .1f, WindupFade = .06f, DeathFade = .2f;

    /// <summary>Seconds for which a blow's last pose is held after its recovery, so that the next blow can follow from there.</summary>
    private const float ChainHold = .06f;

    private ActionPose pose;

    /// <summary>Seconds that the current action has run.</summary>
    private float elapsed;

    /// <summary>Seconds of the action between which its blade cuts; negative if it doesn't.</summary>
    private float cutFrom = -1, cutTo = -1;

    /// <summary>Weight of the layer that moves the upper body alone.</summary>
    private float upperWeight;

    /// <summary>Seconds in which that layer fades out.</summary>
    private float upperRelease;

    /// <summary>Whether slow motion doesn't slow the action up to its second key.</summary>
    private bool fastFirstSegment;

    /// <summary>Whether the action's last pose is held until another call.</summary>
    private bool holdAtEnd;

    /// <summary>Whether the legs can walk only while the weapon is held back, and belong to the blow itself.</summary>
    private bool walksOnlyHeld;

    /// <summary>Place in the frame of the body where a thrown thing leaves the hand.</summary>
    private Vector3? releaseLocal;

    /// <summary>Raised at every call of an action, before anything happens, so that other machines can repeat it.</summary>
    public event Action<Cue>? Cued;

    public enum CueKind : byte
    {
        Strike, Windup, Release, Dodge, Cancel, Revive, Shove,
    }

    public Action Current { get; private set; }

    /// <summary>Whether the blade is cutting.</summary>
    public bool InCut => Current != Action.None && cutTo >= 0 && elapsed >= cutFrom - .02f && elapsed <= cutTo + .1f;

    /// <summary>Whether the blow is over and the body is coming to rest, which walking may interrupt.</summary>
    public bool Settling =>
        Current != Action.None && pose.Settle > 0 && !holdAtEnd && timeline.Count > 1 && elapsed >= timeline.Time(timeline.Count - 2);

    private bool OverLegs => Current != Action.None && pose is { Overlay: true, State: not null } && animator!.LayerCount > UpperLayer;

    private float ClipTime => timeline.At(elapsed);

    /// <summary>Plays a whole blow that lands after this many seconds.</summary>
    public void Strike(Action action, float contactIn, float recover, Vector3? releaseAt = null)
    {
        Cued?.Invoke(new(CueKind.Strike, action, contactIn, recover, At: releaseAt));
        Strike(action, profile.Pose(action), contactIn, recover, releaseAt);
    }

    /// <summary>Raises the weapon and holds it until the release.</summary>
    public void Windup(Action action, float seconds, Vector3? releaseAt = null)
    {
        Cued?.Invoke(new(CueKind.Windup, action, seconds, At: releaseAt));
        var next = profile.Pose(action);
        var onlyHeld = profile.OverLegs && next is { State: not null, Overlay: false };
        if (onlyHeld) next = next with { Overlay = true };
        if (!BeginAction(action, next, next.StartFade > 0 ? next.StartFade : WindupFade, releaseAt)) return;
        walksOnlyHeld = onlyHeld;
        var raisedAt = MathF.Max((next.Raise > 0 ? next.Raise : 1) * seconds, .01f);
        timeline.Set(new(0, next.Start), new(raisedAt, next.Top), new(raisedAt + ActionPose.HoldDriftSeconds, next.Top + next.HoldDrift));
        (cutFrom, cutTo, holdAtEnd) = (-1, -1, true);
    }

    /// <param name="unscaledSwing">Whether the swing keeps its speed while the game's clock is slowed.</param>
    public void Release(float contactIn, float recover, bool unscaledSwing = false)
    {
        Cued?.Invoke(new(CueKind.Release, A: contactIn, B: recover, Flag: unscaledSwing));
        if (!holdAtEnd || Current is Action.None or Action.Dodge or Action.Death) return;
        var clipTime = timeline.Count > 0 ? ClipTime : pose.Top;
        if (walksOnlyHeld)
        {
            pose = pose with { Overlay = false };
            if (moving && pose.State is { } state) PlayBase(state, WindupFade);
            (moving, upperRelease) = (false, 0);
        }
        elapsed = 0;
        (cutFrom, cutTo, holdAtEnd, fastFirstSegment) = (0, contactIn, false, unscaledSwing);
        timeline.Set(new(0, clipTime), new(contactIn, pose.Contact), new(contactIn + FollowThroughSeconds(pose, recover), pose.End));
        if (contactIn > 0) return;
        elapsed = timeline.Time(1);
        ApplyClipTime();
    }

    public void Dodge(float seconds)
    {
        Cued?.Invoke(new(CueKind.Dodge, A: seconds));
        var next = profile.Pose(Action.Dodge);
        if (!BeginAction(Action.Dodge, next, .05f, null)) return;
        // Arms that still struck a blow or shielded a wound would be held out while the body rolls over them.
        upperRelease = 0;
        seconds = MathF.Max(seconds, .05f);
        (cutFrom, cutTo) = (-1, -1);
        timeline.Set(new(0, next.Start), new(seconds, next.Contact), new(seconds + next.Follow, next.End));
    }

    public void Cancel()
    {
        Cued?.Invoke(new(CueKind.Cancel));
        if (Current is not (Action.None or Action.Death)) EndAction(.15f);
    }

    /// <summary>Lets a dead body rise. No other action has an effect on it.</summary>
    public void Revive(float fade)
    {
        Cued?.Invoke(new(CueKind.Revive, A: fade));
        if (Current == Action.Death) EndAction(fade);
    }

    public void Die()
    {
        var (state, start, fallSeconds, fallen, restSeconds, rest) = profile.Death;
        ActionPose fall = new() { State = state, Start = start, End = rest };
        if (!BeginAction(Action.Death, fall, DeathFade, null)) return;
        (joltBefore, recoilAt, recoilSeconds, recoilDegrees) = (jolt, Clock.Now, .35f, 24);
        timeline.Set(new(0, start), new(fallSeconds, fallen), new(restSeconds, rest));
        holdAtEnd = true;
    }

    /// <summary>Repeats an action of the same body on another machine.</summary>
    public void Play(Cue cue)
    {
        switch (cue.Kind)
        {
            case CueKind.Strike: Strike(cue.Action, cue.A, cue.B, cue.At); break;
            case CueKind.Windup: Windup(cue.Action, cue.A, cue.At); break;
            case CueKind.Release: Release(cue.A, cue.B, cue.Flag); break;
            case CueKind.Dodge: Dodge(cue.A); break;
            case CueKind.Cancel: Cancel(); break;
            case CueKind.Revive: Revive(cue.A); break;
            case CueKind.Shove: GuardShove(); break;
        }
    }

    private static float FollowThroughSeconds(ActionPose pose, float recover) => pose.Follow > 0 && pose.Follow < recover ? pose.Follow : recover;

    private void Strike(Action action, ActionPose next, float contactIn, float recover, Vector3? releaseAt = null)
    {
        if (!BeginAction(action, next, next.StartFade > 0 ? next.StartFade : StrikeFade, releaseAt)) return;
        var end = contactIn + FollowThroughSeconds(next, recover);
        if (next.Swing > 0)
        {
            var swingStart = contactIn - MathF.Min(next.Swing, contactIn / 2);
            (cutFrom, cutTo) = (swingStart, contactIn);
            timeline.Set(
                new(0, next.Start), new(swingStart * (next.Raise > 0 ? next.Raise : 1), next.Top), new(swingStart, next.Top),
                new(contactIn, next.Contact), new(end, next.End));
        }
        else
        {
            (cutFrom, cutTo) = (next.Cut * contactIn, contactIn);
            timeline.Set(new(0, next.Start), new(contactIn, next.Contact), new(end, next.End));
        }
        if (next.Settle > 0) timeline.Add(contactIn + recover + next.SettleSeconds, next.Settle);
        else if (next.Follow <= 0) timeline.Add(contactIn + recover + ChainHold, next.End);
    }

    /// <summary>Starts an action's clip. Returns false if the body can't act, because it is dead or has no clips yet.</summary>
    private bool BeginAction(Action action, ActionPose next, float fade, Vector3? releaseAt)
    {
        if (!Ready || Current == Action.Death) return false;
        var idle = Current == Action.None;
        (Current, pose, elapsed, fastFirstSegment, holdAtEnd, rockReleased) = (action, next, 0, false, false, false);
        releaseLocal = releaseAt is { } point ? Transform.PointToLocal(point) : null;
        timeline.Set(new Vector2(0, next.Start));
        if (next.State is { } state)
        {
            animator!.SetClipTime(state, next.Start);
            if (!OverLegs) PlayBase(state, fade);
            else
            {
                animator.CrossFade(state, fade, UpperLayer);
                if (!idle || !moving) PlayBase(moving ? Move : next.UpperOnly ? Idle : state, fade);
            }
        }
        else if (next.Overlay)
        {
            if (!idle) PlayBase(moving ? Move : Idle, fade);
        }
        else if (!idle || moving)
        {
            moving = false;
            PlayBase(Idle, fade);
        }
        return true;
    }

    /// <summary>Moves the current action on, and ends it after its last key.</summary>
    private void Continue(float seconds)
    {
        if (pose.Overlay) UpdateLocomotion(seconds);
        // Slow motion may not hold up the first segment, but a pause does.
        var ignoresSlowMotion = fastFirstSegment && seconds > 0 && timeline.Count > 1 && elapsed < timeline.Time(1);
        elapsed += ignoresSlowMotion ? MathF.Max(Clock.RealDelta, seconds) : seconds;
        ApplyClipTime();
        if (!holdAtEnd && (elapsed >= timeline.Last || Settling && moving)) EndAction(pose.EndFade > 0 ? pose.EndFade : .15f);
    }

    private void EndAction(float fade)
    {
        // Must be read before the action is cleared, on which it depends.
        var overLegs = OverLegs;
        var calculated = pose is { Overlay: true, State: null };
        upperRelease = fade;
        Current = Action.None;
        holdAtEnd = false;
        if (calculated || overLegs && moving) return;
        moving = groundSpeed.Speed > StartSpeed * SizeScale;
        if (Ready && (pose.State is not null || moving)) PlayBase(moving ? Move : Idle, fade);
    }

    private void ApplyClipTime()
    {
        if (pose.State is { } state) animator!.SetClipTime(state, ClipTime);
    }

    private void PlayBase(string state, float fade) => animator!.CrossFade(state, fade);

    /// <summary>One call of an action with all its values, as other machines get it.</summary>
    /// <param name="A">Seconds of the call: until the contact or the top of a windup, of a dodge, or of fading.</param>
    /// <param name="B">Seconds of the recovery.</param>
    public readonly record struct Cue(CueKind Kind, Action Action = Action.None, float A = 0, float B = 0, bool Flag = false, Vector3? At = null);
}
