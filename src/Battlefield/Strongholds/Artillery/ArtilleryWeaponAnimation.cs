using Content.Strongholds.Siege;

namespace Battlefield.Strongholds;

/// <summary>
/// One shot of a weapon from its start until it is ready again. The missile leaves at a fixed moment, if the shot is still wanted
/// by then. Whoever shows the weapon poses it when told.
/// </summary>
[OnlyOne]
public sealed class ArtilleryWeaponAnimation : Component
{
    private Transform? releasePoint;
    private Func<bool>? canContinue;
    private Action<Transform>? release;

    /// <summary>The shot has gone on, or ended. It is told of the very moment of release as well, before the missile leaves.</summary>
    public event Action<ArtilleryWeaponAnimation>? Moved;

    public ArtilleryMechanism Mechanism { get; set; }

    /// <summary>From where missiles leave: the weapon itself, until whoever shows it knows better.</summary>
    public Transform ReleasePoint
    {
        get => releasePoint != null ? releasePoint : Transform;
        set => releasePoint = value;
    }

    public bool IsCycling { get; private set; }

    /// <summary>A shot has begun, and the missile still lies there.</summary>
    public bool IsWindingUp => IsCycling && release is not null;

    /// <summary>Seconds since the shot began.</summary>
    public float Elapsed { get; private set; }

    /// <summary>Seconds that it takes with reloading.</summary>
    public float CycleTime { get; private set; }

    /// <summary>Begins a shot; false while another one goes on.</summary>
    /// <param name="validity">Asked until the missile leaves; false calls the shot off.</param>
    /// <param name="onRelease">Told once where the missile leaves.</param>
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

    /// <summary>Ends the shot and stands ready.</summary>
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
        var (next, leaves) = (Elapsed + seconds, ArtilleryMotion.ReleaseTime(Mechanism));
        if (release is { } missile && next >= leaves)
        {
            MoveTo(leaves);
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
