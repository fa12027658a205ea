using Content.Strongholds.Siege;

namespace Battlefield.Strongholds;

/// <summary>
/// Runs a weapon's shot from its start until the weapon is ready again. The missile leaves at a fixed moment, if the shot is still
/// wanted then. The code that shows the weapon poses it on each <see cref="Moved"/>.
/// </summary>
[OnlyOne]
public sealed class ArtilleryWeaponAnimation : Component
{
    private Transform? releasePoint;
    private Func<bool>? canContinue;
    private Action<Transform>? release;

    /// <summary>Raised when the shot has gone on or ended, and also at the very moment of release, before the missile leaves.</summary>
    public event Action<ArtilleryWeaponAnimation>? Moved;

    public ArtilleryMechanism Mechanism { get; set; }

    /// <summary>Where missiles leave: the weapon itself, until the code that shows it sets a better point.</summary>
    public Transform ReleasePoint
    {
        get => releasePoint != null ? releasePoint : Transform;
        set => releasePoint = value;
    }

    public bool IsCycling { get; private set; }

    /// <summary>Whether a shot has begun whose missile hasn't left yet.</summary>
    public bool IsWindingUp => IsCycling && release is not null;

    /// <summary>Seconds since the shot began.</summary>
    public float Elapsed { get; private set; }

    /// <summary>Seconds that the whole shot takes, including the reloading.</summary>
    public float CycleTime { get; private set; }

    /// <summary>Begins a shot. Returns false while another one goes on.</summary>
    /// <param name="validity">Asked until the missile leaves; false calls the shot off.</param>
    /// <param name="onRelease">Called once when the missile leaves, with the point from which it does.</param>
    public bool BeginShot(float period, Func<bool> validity, Action<Transform> onRelease)
    {
        if (IsCycling || !IsActiveAndEnabled) return false;
        ArgumentNullException.ThrowIfNull(validity);
        ArgumentNullException.ThrowIfNull(onRelease);
        (canContinue, release, IsCycling) = (validity, onRelease, true);
        CycleTime = ArtilleryMotion.CycleTime(Mechanism, period);
        MoveTo(0);
        return true;
    }

    /// <summary>Ends the shot at once, and makes the weapon ready again.</summary>
    public void Cancel()
    {
        (canContinue, release, IsCycling) = (null, null, false);
        MoveTo(0);
    }

    internal void Advance(float seconds)
    {
        if (!IsCycling) return;
        if (IsWindingUp && !canContinue!())
        {
            Cancel();
            return;
        }
        var (next, releaseTime) = (Elapsed + seconds, ArtilleryMotion.ReleaseTime(Mechanism));
        if (release is { } missile && next >= releaseTime)
        {
            MoveTo(releaseTime);
            release = null;
            missile(ReleasePoint);
            if (!IsCycling) return;
        }
        if (next >= CycleTime) Cancel();
        else MoveTo(next);
    }

    protected override void OnEnable() => Cancel();

    protected override void OnUpdate()
    {
        if (!SceneSimulation.IsPaused(this)) Advance(SceneSimulation.DeltaTime(this));
    }

    protected override void OnDisable() => Cancel();

    private void MoveTo(float elapsed)
    {
        Elapsed = elapsed;
        Moved?.Invoke(this);
    }
}
