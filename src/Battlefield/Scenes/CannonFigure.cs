using Battlefield.Audio;
using Battlefield.Forces;
using Content.Armies;
using Content.Armies.Effects;
using Content.Strongholds.Fire;
using Content.Strongholds.Siege;

namespace Battlefield.Scenes;

/// <summary>Shows a foe that is a cannon on two wheels, with its crew.</summary>
[OnlyOne]
public sealed class CannonFigure : Component, IShotSoundSource
{
    /// <summary>Metres from the axle to either end. The cannon leans with the ground between them.</summary>
    private const float HalfLength = 1.3f;

    /// <summary>Metres above the ground at which the health bar stands, and its width.</summary>
    private const float BarHeight = 3, BarWidth = 1.3f;

    /// <summary>Seconds for which the wreck stays.</summary>
    private const float WreckSeconds = 14;

    private Fighter fighter = null!;
    private ArmyView army = null!;
    private CannonCart cart = null!;
    private BuildingHealthBar bar = null!;

    public string Shots => "cannonSounds";

    protected override void OnCreate()
    {
        cart = new SceneObject("Cart", Transform).Add<CannonCart>();
        Get<Enemy>()!.ProjectileSpawnPoint = cart.Muzzle;
    }

    protected override void OnStart()
    {
        (fighter, army) = (Get<Fighter>()!, ArmyView.Of(this));
        bar = army.Bars.Add();
        (bar.Width, bar.Colour, bar.HasSpark) = (BarWidth, Banner.Foes.Bar, true);
        fighter.BlowLanded += cart.Fire;
        fighter.Died += Burst;
        // It can be destroyed in the frame in which it appears, and a returning player also gets one that has just been destroyed.
        if (fighter.IsDead) Burst();
    }

    protected override void OnLateUpdate()
    {
        if (fighter == null || fighter.IsDead) return;
        (bar.At, bar.Health) = (Transform.Position + new Vector3(0, BarHeight, 0), fighter.Health.NormalizedHealth);
        bar.IsShown = bar.Health < 1;
        if (army.Ground is not { } ground) return;
        Vector3 ahead = Transform.Forward * HalfLength, aside = Transform.Right * HalfLength;
        Vector3 alongGround = GroundAt(ahead) - GroundAt(-ahead), acrossGround = GroundAt(aside) - GroundAt(-aside);
        cart.Transform.Rotation = Rotations.Look(alongGround, Vector3.Cross(alongGround, acrossGround));

        Vector3 GroundAt(Vector3 away)
        {
            var at = Transform.Position + away;
            return at with { Y = ground(at.X, at.Z) };
        }
    }

    protected override void OnDestroy()
    {
        if (fighter == null) return;
        army.Bars.Remove(bar);
        fighter.BlowLanded -= cart.Fire;
        fighter.Died -= Burst;
    }

    /// <summary>Blows the cannon up, and its crew with it.</summary>
    private void Burst()
    {
        bar.IsShown = bar.HasSpark = false;
        army.Enlist(FighterKind.Thrall, Transform, Banner.Foes).Die(-Transform.Forward, force: 5);
        ShellStrike.Burst(Transform.Position);
        cart.Wreck(WreckSeconds);
    }
}
