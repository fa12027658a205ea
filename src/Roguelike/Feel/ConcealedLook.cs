namespace Roguelike.Feel;

/// <summary>The look of a hidden hero: he pulses in a cold colour on his own side's screens, and is nearly invisible on a rival's.</summary>
[OnlyOne]
[Order(9000)]
public sealed class ConcealedLook : Component
{
    private static readonly PropertyId Tinted = "_Color", Glowing = "_EmissionColor";
    private static readonly Vector4 BodyColour = new(.32f, .36f, .48f, 1), GlowColour = new(.18f, .2f, .28f, 1);

    /// <summary>All parts of the hero, which a rival doesn't see.</summary>
    private readonly List<Renderer> parts = [];

    /// <summary>Those parts whose material can glow. Only they pulse.</summary>
    private readonly List<Renderer> glowingParts = [];
    private readonly ValueBlock block = new();
    private PlayerController? hero;
    private double nextLog;
    private bool on, shownToRival = true;

    public bool On
    {
        get => on;
        set
        {
            if (value == on) return;
            on = value;
            var rig = Owner.GetInChildren<RigAnimator>();
            if (rig != null) rig.Sneak = value;
            if (value)
            {
                Gather();
                return;
            }
            foreach (var part in glowingParts)
                if (part != null) part.ClearValues();
            ShowToRival(true);
        }
    }

    public static ConcealedLook For(SceneObject hero) => hero.Add<ConcealedLook>();

    protected override void OnLateUpdate()
    {
        if (!on) return;
        var pulse = .85f + .15f * (float)Math.Sin(3 * Clock.Now);
        block.Clear();
        block.Set(Tinted, BodyColour * pulse);
        block.Set(Glowing, GlowColour * pulse);
        foreach (var part in glowingParts)
            if (part != null) part.Write(block);
        var viewer = PvpMatch.Current != null ? PvpMatch.Viewer : null;
        // A rival who comes close sees the hero flicker.
        ShowToRival(
            viewer == null || viewer == hero
            || PvpRules.ConcealedShown(Ground.Distance(viewer.Transform.Position, Transform.Position))
            && (float)Math.Sin(23 * Clock.Now) > .35f);
    }

    /// <summary>Collects the hero's renderers each time he hides, since his gear may have changed.</summary>
    private void Gather()
    {
        hero = Get<PlayerController>();
        parts.Clear();
        glowingParts.Clear();
        Owner.GetAllInChildren(parts);
        parts.RemoveAll(static part => part is not (SkinnedMeshRenderer or MeshRenderer));
        foreach (var part in parts)
            if (part.Material is { } material && material.Has(Glowing)) glowingParts.Add(part);
    }

    private void ShowToRival(bool isShown)
    {
        if (isShown == shownToRival) return;
        shownToRival = isShown;
        foreach (var part in parts)
            if (part != null) part.ForcedOff = !isShown;
        if (!RoguelikeHarness.Active || Clock.RealNow < nextLog) return;
        nextLog = Clock.RealNow + 1;
        Log.Info($"[PvP] hidden abrek {Name} {(isShown ? "glimpsed" : "unseen")} on this screen");
    }
}
