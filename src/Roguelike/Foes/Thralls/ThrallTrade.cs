namespace Roguelike.Foes;

/// <summary>
/// What a thrall of one kind can do that others can't. He asks it before he does the usual. What it does goes on in his own routines,
/// so that whoever stops him stops that as well.
/// </summary>
public abstract class ThrallTrade : Component
{
    /// <summary>No blow stops him now.</summary>
    public virtual bool Unstoppable => false;

    /// <summary>Factors for what his cuts deal, for what blows take of him, and for how long he winds up.</summary>
    public virtual float Dealt => 1;

    public virtual float Taken => 1;

    public virtual float Pace => 1;

    /// <summary>How far a throw that he announces reaches.</summary>
    public virtual float ThrowReach => 0;

    protected ThrallWarrior Thrall { get; private set; } = null!;

    protected Vector3 At => Transform.Position;

    /// <summary>Begins something of its own instead of going on towards his target. Answers whether it did.</summary>
    public virtual bool Acts(Vector3 toTarget, float distance) => false;

    /// <summary>How he strikes when he has come near, if not with one cut.</summary>
    public virtual IEnumerator<Wait>? Attack() => null;

    /// <summary>The fight has gone out of him.</summary>
    public virtual void GiveUp() { }

    /// <summary>Shows on a client a throw that begins, or that has ended.</summary>
    /// <param name="range">0 when it has ended.</param>
    public virtual void ShowThrow(float range, bool released) { }

    protected override void OnCreate() => Thrall = Get<ThrallWarrior>()!;
}
