using Content.Effects;

namespace Roguelike.Abilities;

/// <summary>Throws a mother's headscarf between the fighters: thralls nearby stop fighting, and a rival player is slowed.</summary>
public sealed class KortaliAbility : ActiveAbility
{
    /// <summary>Factor for the speed of a rival whom the scarf slows.</summary>
    private const float RivalPace = .5f;

    private static readonly Colour White = new(.95f, .95f, .9f);

    public override string AbilityName => "Kortali";

    public override float Cooldown => 14;

    private float Radius => 9 + 1.5f * ExtraStacks;

    private float StandDownSeconds => Lasting(3 + .6f * ExtraStacks);

    /// <summary>Place where the scarf lands, from which its effect spreads.</summary>
    private Vector3 LandingPlace => At + Hero.Transform.Forward * 2.5f;

    public override bool WantsAutoUse()
    {
        var landingPlace = LandingPlace;
        var thrallCount = 0;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (IsNear(thrall, landingPlace) && !thrall.IsPacified) thrallCount++;
        return thrallCount >= 2
            || SkillTargeting.Rivals(Body).Any(rival => Ground.Distance(rival.Position, landingPlace) <= Radius && PvpMatch.Allows(Body, rival));
    }

    public override IEnumerator<Wait> Execute()
    {
        var landingPlace = LandingPlace;
        var count = 0;
        Run(FlyScarf(At, landingPlace, StandDownSeconds));
        CoopFx.Send(CoopFx.Kind.Scarf, landingPlace, RoguelikeNetworkManager.IdOf(Hero), (byte)(10 * StandDownSeconds), reliable: true);
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
        {
            if (!IsNear(thrall, landingPlace)) continue;
            thrall.Pacify(StandDownSeconds);
            Events.RaiseStoodDown(thrall);
            ShowTextOver(thrall.Get<CombatTargetComponent>()!, "STANDS DOWN", White);
            count++;
        }
        foreach (var rival in SkillTargeting.Rivals(Body))
        {
            if (Ground.Distance(rival.Position, landingPlace) > Radius) continue;
            if (!PvpMatch.Hinder(Body, rival, RivalPace, StandDownSeconds, "kortali")) continue;
            ShowTextOver(rival, "SHAMED", White);
            count++;
        }
        Announce(count == 0 ? "KORTALI" : $"KORTALI  ({count})", White);
        if (Array.Exists(SceneQuery.All<UlmarGiant>(), giant => giant != null && Ground.Distance(giant.Transform.Position, landingPlace) <= Radius))
            Hero.Tell("The Ulmars know no shame — the scarf means nothing to them.", 2.5f);
        Log.Info($"[Roguelike] kortali thrown, {count} stood down");
        yield return Wait.Seconds(.25f);
    }

    private bool IsNear(ThrallWarrior? thrall, Vector3 centre)
    {
        // An ambusher would leap at the hero all the same.
        if (thrall == null || thrall.Kind == FoeKind.Abrek || Ground.Distance(thrall.Transform.Position, centre) > Radius) return false;
        return Hostiles.AreHostile(thrall.Get<CombatTargetComponent>(), Body);
    }

    /// <param name="feet">The feet of the hero who throws the scarf.</param>
    internal static IEnumerator<Wait> FlyScarf(Vector3 feet, Vector3 landingPlace, float secondsOnGround)
    {
        const float flightSeconds = .55f;
        SceneObject scarf = new("Kortali");
        // Settled at once, since the hero may leave the game while the scarf flies.
        scarf.Destroy(flightSeconds + secondsOnGround);
        scarf.Transform.LocalScale = new(.9f);
        var renderer = scarf.Add<MeshRenderer>();
        renderer.Mesh = Primitives.Quad;
        renderer.Material = new(Shader.Find("Sprites/Default")) { Texture = HeadscarfTexture.Picture, Colour = new(.97f, .95f, .92f, .9f) };
        Vector3 start = feet + Vector3.UnitY * 1.7f, end = landingPlace with { Y = .12f };
        for (var elapsed = 0f; elapsed < flightSeconds; elapsed += Clock.Delta)
        {
            var progress = elapsed / flightSeconds;
            scarf.Transform.Place(
                Vector3.Lerp(start, end, progress) + Vector3.UnitY * (.5f * MathF.Sin(MathF.PI * progress)),
                Rotations.Euler(90 * progress, 25 * MathF.Sin(9 * elapsed), 0));
            yield return Wait.Frame;
        }
        scarf.Transform.Place(end, Rotations.Euler(90, 0, 0));
    }
}
