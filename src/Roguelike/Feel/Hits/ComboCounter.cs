namespace Roguelike.Feel;

/// <summary>Counts the hits that a hero lands in a row, one for each victim of a blow. A wound or a long pause ends the row.</summary>
[OnlyOne]
public sealed class ComboCounter : Component
{
    private const float ComboBreakSeconds = 2.5f;

    private HeroNetwork? net;
    private HeroEvents? events;
    private double lastHitAt;
    private int combo;

    public int Count => RoguelikeNetworkManager.IsRemoteClient && net != null ? net.ComboCount : combo;

    public static ComboCounter For(SceneObject host) => host.Add<ComboCounter>();

    protected override void OnCreate()
    {
        net = Get<HeroNetwork>();
        events = HeroEvents.For(Owner);
        events.HitLanded += HandleHitLanded;
        events.Wounded += HandleWounded;
    }

    protected override void OnDestroy()
    {
        if (events == null) return;
        events.HitLanded -= HandleHitLanded;
        events.Wounded -= HandleWounded;
    }

    protected override void OnUpdate()
    {
        if (combo > 0 && Clock.Now - lastHitAt > ComboBreakSeconds) combo = 0;
    }

    private void HandleHitLanded(CombatTargetComponent victim, float damage, bool crit)
    {
        combo++;
        lastHitAt = Clock.Now;
    }

    private void HandleWounded(float damage) => combo = 0;
}
