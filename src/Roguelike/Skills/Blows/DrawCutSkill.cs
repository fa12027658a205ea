namespace Roguelike.Skills;

/// <summary>Makes the next blow a critical hit after the blade has rested for a while.</summary>
public sealed class DrawCutSkill : SkillBehaviour
{
    private static readonly Colour Steel = new(.7f, .95f, 1);

    private double lastSwing;
    private bool primedAnnounced;

    /// <summary>Returns the seconds for which the blade must rest.</summary>
    public static float SheatheTimeAt(int level) => MathF.Max(1.1f, 2.2f - .35f * (level - 1));

    protected override void Subscribe()
    {
        Events.ComboLanded += HandleSwing;
        Events.HeavyLanded += HandleHeavy;
    }

    protected override void Unsubscribe()
    {
        Events.ComboLanded -= HandleSwing;
        Events.HeavyLanded -= HandleHeavy;
    }

    protected override void OnUpdate()
    {
        if (Hero.IsDead || Events.IsCritPrimed || Clock.Now - lastSwing < SheatheTimeAt(Level)) return;
        Events.PrimeCrit();
        if (primedAnnounced) return;
        primedAnnounced = true;
        Shimmer(Steel, 1.2f);
        Announce("DRAWN", Steel);
        Log.Info("[Roguelike] draw cut ready");
    }

    private void HandleHeavy(Vector3 point, float charge) => HandleSwing(0);

    private void HandleSwing(int step) => (lastSwing, primedAnnounced) = (Clock.Now, false);
}
