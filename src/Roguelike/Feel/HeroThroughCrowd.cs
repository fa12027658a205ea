namespace Roguelike.Feel;

/// <summary>Shows the form of the player's hero through the fighters who stand between him and the camera.</summary>
public sealed class HeroThroughCrowd : Component
{
    /// <summary>Most by which the form's strength changes in a second.</summary>
    private const float StrengthPerSecond = 6;

    /// <summary>Shares of the way from the camera to the hero between which a fighter can hide him.</summary>
    private const float Nearest = .15f, Farthest = .93f;

    /// <summary>Metres from a fighter's feet to the top of his head, and beside his body within which his limbs hide the hero.</summary>
    private const float BodyHeight = 1.8f, Rim = .15f;

    private static readonly Colour Tint = new(.3f, .85f, .8f, .65f);

    private readonly List<Renderer> parts = [];
    private readonly Material form = new(Shader.Find("Roguelike/SeenThrough"));
    private RoguelikeGameController? game;
    private float strength;

    protected override void OnCreate() => game = Get<RoguelikeGameController>();

    protected override void OnLateUpdate()
    {
        var hero = game != null ? game.Hero : null;
        var camera = Camera.Main;
        if (hero == null || camera == null) return;
        var before = strength;
        var isHidden = !hero.IsDead && game!.State == RunState.Playing && IsHidden(hero, camera.Transform.Position);
        strength = Math.Clamp(strength + (isHidden ? 1 : -1) * StrengthPerSecond * Clock.Delta, 0, 1);
        if (before == 0 && strength == 0) return;
        form.Colour = Tint.Faded(strength);
        parts.Clear();
        hero.Owner.GetAllInChildren(parts);
        foreach (var part in parts)
            if (part is SkinnedMeshRenderer or MeshRenderer) part.SeenThrough = strength > 0 ? form : null;
    }

    private static bool IsHidden(PlayerController hero, Vector3 eye)
    {
        var toHero = hero.Targetable!.AimPoint.Position - eye;
        foreach (var fighter in SceneQuery.All<CombatTargetComponent>())
        {
            if (fighter == hero.Targetable) continue;
            var toFighter = fighter.Position - eye;
            var share = Vector3.Dot(Ground.Flat(toFighter), Ground.Flat(toHero)) / Ground.Flat(toHero).LengthSquared();
            if (share is < Nearest or > Farthest) continue;
            var aside = toFighter - share * toHero;
            if (-aside.Y < BodyHeight && Ground.Flat(aside).Length() < MeleeStrike.BodyRadius(fighter) + Rim) return true;
        }
        foreach (var big in SceneQuery.All<BodyThinning>())
            if (big.HidesHero) return true;
        return false;
    }
}
