namespace Roguelike.Feel;

/// <summary>Lights a body up for a moment when it is hurt, and lets it shimmer for longer when something is on it.</summary>
[OnlyOne]
public sealed class HitFlash : Component
{
    private static readonly PropertyId Tinted = "_Color", Glowing = "_EmissionColor", Halo = "_HaloColor";

    /// <summary>A tint only darkens a body that is dark already, so a flash also glows; white-hot under a heavy blow.</summary>
    private static readonly Colour LightGlow = new(.22f, .07f, .04f), HeavyGlow = new(.85f, .46f, .26f);

    private readonly List<Renderer> renderers = [];
    private readonly ValueBlock tint = new(), wash = new(), outline = new();
    private HealthComponent? health;
    private Routine? active, shimmer;
    private WoundWatch wounds;

    public Colour FlashColour { get; set; } = new(1, .35f, .25f);

    /// <summary>In game seconds, so that a flash lasts through a stillness.</summary>
    public float FlashSeconds { get; set; } = .12f;

    public void Flash()
    {
        active?.Stop();
        if (IsActiveAndEnabled) active = Run(FlashRoutine());
    }

    /// <summary>Takes the place of any other shimmer.</summary>
    public void Shimmer(Colour colour, float duration)
    {
        StopShimmer();
        if (IsActiveAndEnabled) shimmer = Run(ShimmerRoutine(colour, duration));
    }

    public void StopShimmer()
    {
        if (shimmer is not { IsDone: false }) return;
        shimmer.Stop();
        Clear();
    }

    protected override void OnCreate()
    {
        Owner.GetAllInChildren(renderers);
        renderers.RemoveAll(static shown =>
            shown is SpriteRenderer or TrailRenderer || shown.Material is not { } worn || !worn.Has(Tinted));
        health = Get<HealthComponent>();
        if (health == null) return;
        wounds = new(health);
        health.OnHealthChanged += HandleHealthChanged;
    }

    protected override void OnDestroy()
    {
        if (health != null) health.OnHealthChanged -= HandleHealthChanged;
    }

    private void HandleHealthChanged(float current)
    {
        if (wounds.Look(health!) > 0) Flash();
    }

    private IEnumerator<Wait> FlashRoutine()
    {
        tint.Set(Tinted, FlashColour);
        tint.Set(Glowing, MeleeStrike.ResolvingHeavy ? HeavyGlow : LightGlow);
        foreach (var shown in renderers)
            if (shown != null) shown.Write(tint);
        yield return Wait.Seconds(FlashSeconds);
        Clear();
    }

    private IEnumerator<Wait> ShimmerRoutine(Colour colour, float duration)
    {
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.Delta)
        {
            var share = .35f + .45f * (.5f + .5f * MathF.Sin(14 * elapsed));
            wash.Set(Tinted, Colour.Mix(Colour.White, colour, share));
            outline.Set(Halo, colour * share);
            // Gold washed over a blue coat would make it green, so bodies shine along their outline and keep their own colours.
            foreach (var shown in renderers)
                if (shown != null) shown.Write(shown.Material is { } worn && worn.Has(Halo) ? outline : wash);
            yield return Wait.Frame;
        }
        Clear();
    }

    private void Clear()
    {
        foreach (var shown in renderers)
            if (shown != null) shown.ClearValues();
    }
}
