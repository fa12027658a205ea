namespace Roguelike.Hero;

/// <summary>Moves a body: clips that follow the fight's own timing, and layers of bone turns on top.</summary>
[OnlyOne]
public sealed partial class RigAnimator : Component
{
    public enum Action
    {
        None, Light1, Light2, Light3, Heavy, Whirlwind, Dodge, Death, Slam, Throw, Lunge, Heave, Hit, Roar,
    }

    public Action Current => Action.None;

    public bool ShrugsOffHits { get; set; }

    public bool SwordGuard { get; set; }

    public bool Sneak { get; set; }

    public float Cadence => 0;

    public void Strike(Action action, float contactIn, float recover, Vector3? releaseAt = null) { }

    public void Windup(Action action, float seconds, Vector3? releaseAt = null) { }

    public void Release(float contactIn, float recover, bool unscaledSwing = false) { }

    public void Dodge(float seconds) { }

    public void Cancel() { }

    public void Revive(float fade) { }

    public void Stagger(float seconds, float degrees) { }

    public void GuardShove() { }

    public void Die() { }

    public void HoldShield(Transform? prop, bool carried) { }
}
