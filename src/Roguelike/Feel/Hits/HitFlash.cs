namespace Roguelike.Feel;

/// <summary>Makes a body flash when it is hurt, and shimmer for longer while an effect lasts on it.</summary>
[OnlyOne]
public sealed class HitFlash : Component
{
    private static readonly PropertyId Tinted = "_Color", Glowing = "_EmissionColor", Halo = "_HaloColor";

    /// <summary>Seconds for which a flash has its full strength.</summary>
    private const float FullSeconds = .035f;

    /// <summary>
    /// Colours of a flash: warm as bone, and brighter under a heavy blow. They glow, since a tint would only darken the dark bodies.
    /// </summary>
    private static readonly Colour LightGlow = new(.62f, .54f, .46f), HeavyGlow = new(.95f, .8f, .62f);

    private readonly List<Renderer> renderers = [];
    private readonly ValueBlock tint = new(), wash = new(), outline = new();
    private HealthComponent? health;
    private Routine? active, shimmer;
    private WoundWatch wounds;

    public Colour FlashColour { get; set; } = new(1, .35f, .25f);

    /// <summary>Colour of an outline that lights up in place of the whole body, or null for the body.</summary>
    public Colour? Rim { get; set; }

    /// <summary>Seconds of game time, so that a flash lasts through a hit stop.</summary>
    public float FlashSeconds { get; set; } = .12f;

    public void Flash()
    {
        active?.Stop();
        if (IsActiveAndEnabled) active = Run(FlashRoutine());
    }

    /// <summary>Makes the body shimmer, in place of any earlier shimmer.</summary>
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

    /// <summary>Makes another object light up from now on, since the visible body may not be the one that is hurt.</summary>
    public void SetBody(SceneObject body)
    {
        Clear();
        renderers.Clear();
        body.GetAllInChildren(renderers);
        renderers.RemoveAll(static renderer =>
            renderer is SpriteRenderer or TrailRenderer || renderer.Material is not { } material || !material.Has(Tinted));
    }

    protected override void OnCreate()
    {
        SetBody(Owner);
        health = Get<HealthComponent>();
        if (health == null) return;
        wounds = new(health);
        health.OnHealthChanged += HandleHealthChanged;
    }

    // The renderers may outlast this component, and a body that is switched off in the middle of a flash may return.
    protected override void OnDisable() => Clear();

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
        var (heavy, seconds) = (MeleeStrike.ResolvingHeavy, FlashSeconds);
        tint.Set(Tinted, FlashColour);
        for (var until = Clock.Now + seconds; Clock.Now < until;)
        {
            // Two frames at full strength, then it fades quickly, so that the body's own colours never disappear.
            var strength = Math.Clamp((float)(until - Clock.Now) / (seconds - FullSeconds), 0, 1);
            if (Rim is { } rim) tint.Set(Halo, rim * strength);
            else tint.Set(Glowing, (heavy ? HeavyGlow : LightGlow) * strength);
            foreach (var renderer in renderers)
                if (renderer != null) renderer.Write(tint);
            yield return Wait.Frame;
        }
        Clear();
    }

    private IEnumerator<Wait> ShimmerRoutine(Colour colour, float duration)
    {
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.Delta)
        {
            var strength = .35f + .45f * (.5f + .5f * MathF.Sin(14 * elapsed));
            wash.Set(Tinted, Colour.Mix(Colour.White, colour, strength));
            outline.Set(Halo, colour * strength);
            // Gold washed over a blue coat would make it green, so bodies shine along their outline and keep their own colours.
            foreach (var renderer in renderers)
                if (renderer != null) renderer.Write(renderer.Material is { } material && material.Has(Halo) ? outline : wash);
            yield return Wait.Frame;
        }
        Clear();
    }

    private void Clear()
    {
        foreach (var renderer in renderers)
            if (renderer != null) renderer.ClearValues();
    }
}
