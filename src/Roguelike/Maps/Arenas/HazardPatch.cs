using Content.Shaders;

namespace Roguelike.Maps;

/// <summary>A disc of burning ground. It hurts all fighters who stand in it, tick by tick, until it has burnt out.</summary>
public sealed class HazardPatch : Component
{
    private const float FadeSeconds = 1.2f;

    private static readonly List<HazardPatch> All = [];
    private static readonly Collider[] Touched = new Collider[24];

    private readonly Dictionary<CombatTargetComponent, double> nextTickAt = [];
    private Renderer? glow;
    private Colour glowBase;
    private double bornAt;
    private bool burnLogged, temperLogged;

    public static IReadOnlyList<HazardPatch> Active => All;

    public float Radius { get; set; } = 1.7f;

    public float DamagePerTick { get; set; } = 3;

    public float TickSeconds { get; set; } = .5f;

    /// <summary>The team that the fire doesn't hurt, if there is one.</summary>
    public CombatTeam? ImmuneTeam { get; set; }

    /// <summary>Seconds that the ground burns in all; 0 is for ever.</summary>
    public float Lifetime { get; set; }

    /// <summary>Seconds until the fire goes out; infinite if it never does.</summary>
    public float Left => Lifetime > 0 ? Lifetime - (float)(Clock.Now - bornAt) : float.PositiveInfinity;

    public static HazardPatch Spawn(
        Vector3 position, float radius, float damagePerTick, float lifetime, CombatTeam? immuneTeam = null, Transform? parent = null)
    {
        SceneObject bed = new("EmberBed", parent);
        bed.Transform.Position = position;
        var patch = bed.Add<HazardPatch>();
        (patch.Radius, patch.DamagePerTick, patch.Lifetime, patch.ImmuneTeam) = (radius, damagePerTick, lifetime, immuneTeam);
        SceneObject card = new("Glow", bed.Transform);
        card.Transform.PlaceLocally(new(0, .16f, 0), Rotations.About(Vector3.UnitX, 90));
        card.Transform.LocalScale = new(2.2f * radius);
        var renderer = card.Add<MeshRenderer>();
        renderer.Mesh = Primitives.Quad;
        renderer.Shadows = ShadowMode.Off;
        renderer.Material = new(ContentShaders.Find("Roguelike/Embers"))
        {
            Texture = JuiceKit.GetEmberTexture(), Colour = new(1, .42f, .08f, .55f),
        };
        patch.BindGlow(renderer);
        return patch;
    }

    /// <summary>Returns the first patch that contains a point, or null.</summary>
    public static HazardPatch? Containing(Vector3 point)
    {
        foreach (var patch in All)
            if (patch.Distance(point) < patch.Radius) return patch;
        return null;
    }

    /// <summary>Returns the place itself, or one beside the fire if it would burn a fighter of this team there.</summary>
    public static Vector3 FindSafePlace(Vector3 position, CombatTeam? team, float margin)
    {
        foreach (var patch in All)
        {
            var offset = Ground.Flat(position - patch.Transform.Position);
            var missing = patch.Radius + margin - offset.Length();
            if (missing > 0 && (patch.ImmuneTeam is not { } spared || spared != team)) position += Ground.Heading(offset, Vector3.UnitZ) * missing;
        }
        return position;
    }

    /// <summary>Whether a step in this direction leads into fire.</summary>
    public static bool PathBurns(Vector3 position, Vector3 direction, float lookAhead)
    {
        if (All.Count == 0) return false;
        var ahead = position + direction.Unit() * lookAhead;
        foreach (var patch in All)
            if (patch.Distance(ahead) < patch.Radius + .4f) return true;
        return false;
    }

    /// <summary>Makes a renderer flicker with the fire and fade out at its end.</summary>
    public void BindGlow(Renderer glowRenderer)
    {
        glow = glowRenderer;
        glowBase = glowRenderer.Material?.Colour ?? default;
    }

    protected override void OnEnable()
    {
        All.Add(this);
        bornAt = Clock.Now;
    }

    protected override void OnDisable() => All.Remove(this);

    protected override void OnUpdate()
    {
        var remaining = Left;
        if (remaining <= 0)
        {
            Owner.Destroy();
            return;
        }
        if (glow != null && glow.Material is { } card)
            card.Colour = glowBase.Faded((.8f + .2f * (float)Math.Sin(3.1f * Clock.Now)) * Math.Clamp(remaining / FadeSeconds, 0, 1));
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        var count = Overlap.Sphere(Transform.Position + new Vector3(0, .6f, 0), Radius, Touched);
        for (var i = 0; i < count; i++)
        {
            var target = Touched[i].Owner.GetInParents<CombatTargetComponent>();
            if (target == null || !target.IsAlive || ImmuneTeam is { } spared && target.Membership.Value == spared) continue;
            if (nextTickAt.TryGetValue(target, out var next) && Clock.Now < next) continue;
            nextTickAt[target] = Clock.Now + TickSeconds;
            Burn(target);
        }
        Array.Clear(Touched, 0, count);
    }

    private float Distance(Vector3 point) => Ground.Distance(point, Transform.Position);

    private void Burn(CombatTargetComponent target)
    {
        var position = target.AimPoint.Position;
        var amount = DamagePerTick;
        var hero = target.Get<PlayerController>();
        if (hero != null && hero.Health != null)
        {
            if (FireWard.Tempered(target))
            {
                hero.Health.Heal(amount);
                JuiceKit.PlayEverywhere($"+{MathF.Round(amount):0}", position, new(.55f, 1, .45f));
                if (!temperLogged) Log.Info($"[Roguelike] smith's temper: burning ground mends {hero.Name} {amount:0.0} a tick");
                temperLogged = true;
                return;
            }
            amount *= FireWard.DamageScale(target);
        }
        amount *= BossAffinity.Tick(target, DamageKind.Fire);
        target.Receiver.ApplyDamage(new(amount));
        JuiceKit.PlayEverywhere($"{MathF.Round(amount):0}", position, new(1, .55f, .15f));
        if (!burnLogged) Log.Info(LogMarkers.HazardBurn);
        burnLogged = true;
    }
}
