namespace Roguelike.Foes;

/// <summary>
/// Base of the abilities that only one kind of thrall has. A thrall asks it before he acts as usual. Its actions are part of his own
/// routines, so they stop with him.
/// </summary>
public abstract class ThrallAbility : Component
{
    /// <summary>Whether no blow stops the thrall now.</summary>
    public virtual bool IsUnstoppable => false;

    /// <summary>
    /// Factor for the damage that the thrall does. <see cref="TakenFactor"/> is the one for damage that he takes, <see cref="WindupFactor"/> the one
    /// for his wind-ups.
    /// </summary>
    public virtual float DamageFactor => 1;

    public virtual float TakenFactor => 1;

    public virtual float WindupFactor => 1;

    /// <summary>Metres that an announced throw reaches.</summary>
    public virtual float ThrowReach => 0;

    protected ThrallWarrior Thrall { get; private set; } = null!;

    protected Vector3 At => Transform.Position;

    /// <summary>Begins an action of its own in place of walking on to the target. Returns whether it did.</summary>
    public virtual bool TryAct(Vector3 toTarget, float distance) => false;

    /// <summary>Returns the thrall's attack at close range, or null for a single cut.</summary>
    public virtual IEnumerator<Wait>? Attack() => null;

    /// <summary>Called when the thrall stops fighting, to end what this ability has begun.</summary>
    public virtual void Cancel() { }

    /// <summary>Shows on a guest's machine that a throw begins or has ended.</summary>
    /// <param name="range">Metres that it reaches, or 0 when it has ended.</param>
    public virtual void ShowThrow(float range, bool released) { }

    protected override void OnCreate() => Thrall = Get<ThrallWarrior>()!;
}
