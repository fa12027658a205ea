namespace Roguelike.Hero;

/// <summary>A hero's armour and evasion. Several effects can raise them at once, each under its own name.</summary>
[OnlyOne]
public sealed class HeroProtection : Component
{
    /// <summary>Largest share of damage that armour can stop.</summary>
    public const float ArmorCap = .75f;

    private readonly Dictionary<string, float> armorSources = [], evasionSources = [];
    private float lastLoggedArmor = -1;

    /// <summary>
    /// Share of damage that all sources stop. Each works on what the others let through, so that many of them don't stop everything.
    /// </summary>
    public float Armor
    {
        get
        {
            var through = 1f;
            foreach (var fraction in armorSources.Values) through *= 1 - fraction;
            return MathF.Min(1 - through, ArmorCap);
        }
    }

    /// <summary>Evasion of the best source, since several don't add up.</summary>
    public float Evasion
    {
        get
        {
            var best = 0f;
            foreach (var fraction in evasionSources.Values) best = MathF.Max(best, fraction);
            return best;
        }
    }

    public static HeroProtection For(SceneObject hero) => hero.Add<HeroProtection>();

    public void SetArmor(string source, float fraction) => SetSource(armorSources, source, fraction);

    public void SetEvasion(string source, float fraction) => SetSource(evasionSources, source, fraction);

    public void Clear(string source)
    {
        // With || the second source would stay if the first one was there.
        if (armorSources.Remove(source) | evasionSources.Remove(source)) UpdateReceiver();
    }

    private void SetSource(Dictionary<string, float> sources, string source, float fraction)
    {
        if (fraction > 0) sources[source] = MathF.Min(fraction, 1);
        else if (!sources.Remove(source)) return;
        UpdateReceiver();
    }

    /// <summary>Passes armour and evasion on to the component that receives damage.</summary>
    private void UpdateReceiver()
    {
        var receiver = Get<DamageReceiverComponent>();
        if (receiver != null) receiver.ConfigureProtection(Armor, Evasion);
        if (armorSources.Count < 2 || Smooth.Near(Armor, lastLoggedArmor)) return;
        lastLoggedArmor = Armor;
        Log.Info($"[Roguelike] armor stacked: {armorSources.Count} sources -> {Armor:0.00}");
    }
}
