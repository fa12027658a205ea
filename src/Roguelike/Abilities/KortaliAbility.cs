using Content.Effects;

namespace Roguelike.Abilities;

/// <summary>Throws a mother's headscarf between the fighters: thralls nearby stop fighting, and a rival player is slowed.</summary>
public sealed class KortaliAbility : ActiveAbility
{
    private const float RivalPace = .5f;

    private static readonly Colour White = new(.95f, .95f, .9f);

    public override string AbilityName => "Kortali";

    public override float Cooldown => 14;

    private float Radius => 9 + 1.5f * ExtraStacks;

    private float StandDownSeconds => Lasting(3 + .6f * ExtraStacks);

    private Vector3 ThrowOrigin => At + Hero.Transform.Forward * 2.5f;

    public override bool WantsAutoUse()
    {
        var (origin, near) = (ThrowOrigin, 0);
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (IsNear(thrall, origin) && !thrall.IsPacified) near++;
        return near >= 2
            || SkillTargeting.Rivals(Body).Any(rival => Ground.Distance(rival.Position, origin) <= Radius && PvpMatch.Allows(Body, rival));
    }

    public override IEnumerator<Wait> Execute()
    {
        var (origin, count) = (ThrowOrigin, 0);
        Run(FlyScarf(At, origin, StandDownSeconds));
        CoopFx.Send(CoopFx.Kind.Scarf, origin, RoguelikeNetworkManager.IdOf(Hero), (byte)(10 * StandDownSeconds));
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
        {
            if (!IsNear(thrall, origin)) continue;
            thrall.Pacify(StandDownSeconds);
            Events.RaiseStoodDown(thrall);
            ShowTextOver(thrall.Get<CombatTargetComponent>()!, "STANDS DOWN", White);
            count++;
        }
        foreach (var rival in SkillTargeting.Rivals(Body))
        {
            if (Ground.Distance(rival.Position, origin) > Radius || !PvpMatch.Hinder(Body, rival, RivalPace, StandDownSeconds, "kortali")) continue;
            ShowTextOver(rival, "SHAMED", White);
            count++;
        }
        Announce(count == 0 ? "KORTALI" : $"KORTALI  ({count})", White);
        if (Array.Exists(SceneQuery.All<UlmarGiant>(), giant => giant != null && Ground.Distance(giant.Transform.Position, origin) <= Radius))
            Hero.Tell("The Ulmars know no shame — the scarf means nothing to them.", 2.5f);
        Log.Info($"[Roguelike] kortali thrown, {count} stood down");
        yield return Wait.Seconds(.25f);
    }

    private bool IsNear(ThrallWarrior? thrall, Vector3 origin)
    {
        if (thrall == null || Ground.Distance(thrall.Transform.Position, origin) > Radius) return false;
        var body = thrall.Get<CombatTargetComponent>();
        return body != null && body.IsAlive;
    }

    /// <param name="from">The feet of the hero who throws the scarf.</param>
    internal static IEnumerator<Wait> FlyScarf(Vector3 from, Vector3 origin, float lies)
    {
        const float flight = .55f;
        SceneObject scarf = new("Kortali");
        scarf.Transform.LocalScale = new(.9f);
        var shown = scarf.Add<MeshRenderer>();
        shown.Mesh = Primitives.Quad;
        shown.Material = new(Shader.Find("Sprites/Default")) { Texture = HeadscarfTexture.Picture, Colour = new(.97f, .95f, .92f, .9f) };
        Vector3 start = from + Vector3.UnitY * 1.7f, landing = origin with { Y = .12f };
        for (var elapsed = 0f; elapsed < flight; elapsed += Clock.Delta)
        {
            var share = elapsed / flight;
            scarf.Transform.Place(
                Vector3.Lerp(start, landing, share) + Vector3.UnitY * (.5f * MathF.Sin(MathF.PI * share)),
                Rotations.Euler(90 * share, 25 * MathF.Sin(9 * elapsed), 0));
            yield return Wait.Frame;
        }
        scarf.Transform.Place(landing, Rotations.Euler(90, 0, 0));
        scarf.Destroy(lies);
    }
}
