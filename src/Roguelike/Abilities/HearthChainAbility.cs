namespace Roguelike.Abilities;

/// <summary>An oath to hold a circle of ground: inside it the hero takes less damage and deals more.</summary>
public sealed class HearthChainAbility : ActiveAbility
{
    private const string ArmorSource = "hearth_chain";

    private static readonly Colour Ember = new(1, .78f, .42f);

    /// <summary>Whether an oath lasts now.</summary>
    private bool sworn;

    /// <summary>Whether the hero stands inside its circle.</summary>
    private bool standing;

    /// <summary>Middle of the circle.</summary>
    private Vector3 anchor;
    private float standingSeconds;
    private double expiresAt;
    private SceneObject? marker;

    public override string AbilityName => "Hearth Chain";

    public override float Cooldown => 12;

    private float Radius => 5.5f + .5f * ExtraStacks;

    /// <summary>The radius as other machines are told it, in tenths of a metre.</summary>
    private byte RadiusTenths => (byte)MathF.Round(10 * Radius);

    private float Duration => Lasting(9 + 1.5f * ExtraStacks);

    public static float ArmorAt(int level) => MathF.Min(.5f, .3f + .06f * ExtraStacksAt(level));

    public static float BonusAt(int level) => .18f + .06f * ExtraStacksAt(level);

    /// <summary>Draws the circle on the ground in which the oath counts.</summary>
    public static SceneObject Draw(Vector3 centre, float radius)
    {
        SceneObject ground = new("HearthChainGround");
        ground.Transform.Place(centre with { Y = .14f }, Rotations.About(Vector3.UnitX, 90));
        ground.Transform.LocalScale = new(2 * radius, 2 * radius, 1);
        var renderer = ground.Add<MeshRenderer>();
        renderer.Mesh = Primitives.Quad;
        renderer.Material = new(Shader.Find("Sprites/Default")) { Texture = JuiceKit.GetDangerRingTexture(), Colour = new(1, .95f, .78f, .42f) };
        return ground;
    }

    public override bool CanUse() => !sworn;

    public override bool WantsAutoUse() => !sworn && Hostiles.Count(At, Body, Radius + 1.5f) >= 2;

    /// <summary>Shows the circle of an oath that lasts to a player who has just joined.</summary>
    public void ShowTo(Connection joiner)
    {
        if (sworn) joiner.Send(new CoopFx.FxMessage(CoopFx.Kind.OathCircle, anchor, (float)(expiresAt - Clock.Now), RadiusTenths));
    }

    public override IEnumerator<Wait> Execute()
    {
        anchor = Ground.Flat(At);
        sworn = true;
        standingSeconds = 0;
        expiresAt = Clock.Now + Duration;
        SetStanding(true);
        marker = Draw(anchor, Radius);
        Announce("I HOLD HERE", Ember);
        JuiceKit.SlamDust(anchor, .7f);
        JuiceKit.PlaySlam(anchor);
        CoopFx.Send(CoopFx.Kind.Slam, anchor);
        CoopFx.Send(CoopFx.Kind.OathCircle, anchor, Duration, RadiusTenths, reliable: true);
        Log.Info("[Roguelike] hearth chain sworn");
        yield return Wait.Seconds(.22f);
    }

    protected override void Subscribe() => Events.AddDamageScaler(DamageScale);

    protected override void Unsubscribe()
    {
        Events.RemoveDamageScaler(DamageScale);
        EndOath();
    }

    protected override void OnUpdate()
    {
        if (!sworn) return;
        var inside = Ground.Distance(At, anchor) <= Radius;
        if (inside != standing)
        {
            SetStanding(inside);
            if (inside) Announce("BACK ON THE CHAIN", Ember);
            else Announce("GROUND GIVEN", new(.6f, .6f, .65f));
        }
        if (standing) standingSeconds += Clock.Delta;
        if (Clock.Now < expiresAt) return;
        EndOath();
        Announce("OATH KEPT", new(1, .85f, .55f));
        Log.Info($"[Roguelike] hearth chain held {standingSeconds:0.0}s of {Duration:0.0}s");
    }

    private float DamageScale(CombatTargetComponent victim) => standing ? 1 + BonusAt(Level) : 1;

    private void EndOath()
    {
        sworn = false;
        SetStanding(false);
        if (marker != null) marker.Destroy();
    }

    private void SetStanding(bool on)
    {
        standing = on;
        if (on) Hero.Protection.SetArmor(ArmorSource, ArmorAt(Level));
        else Hero.Protection.Clear(ArmorSource);
    }
}
