namespace Roguelike.Feel;

/// <summary>Sounds whose moment only the host knows. Their numbers are sent to guests.</summary>
public enum Heard : byte
{
    Whiff, Swing, HeavyWhiff, HeavyBlow, Whirlwind, Dodge, GuardRaise, Block, Ability, ThrallSwing, GiantSwing,
    SeskaDraw, SeskaSweep, SeskaSpin, SeskaRustle, SeskaGuard, SeskaLeap, SeskaLand,
    ChargeDrum, VolleyDrum, Drums, Horn, KnifeDraw, LightThrow, HeavyThrow, Hit, CritHit, WeakSpot, Clang, Slam, Shatter, ChainCast,
    AllySwing, KinParry, Roar, WarCry, Chest,
}

/// <content>
/// Only the host simulates the fight, so effects and sounds that he starts in any other way than these stay on his machine. An effect
/// with a look of its own is a row of <see cref="CoopFx"/>, and a state that lasts is a <see cref="Synced{T}"/> of its body.
/// </content>
public sealed partial class JuiceKit
{
    /// <summary>
    /// Shows the warning of a blow, here and on every other machine. The attacker holds it while he strikes. A giant's wind-ups don't
    /// need it: guests show their warnings themselves, from the <see cref="Windup"/>.
    /// </summary>
    /// <param name="under">Body that a sweep's warning stays under and turns with.</param>
    public static DangerMarkerPulse PlayEverywhere(Danger danger, Component? under = null)
    {
        RoguelikeNetworkManager.Host?.Send(new CoopFx.DangerMessage(danger, RoguelikeNetworkManager.IdOf(under)));
        return danger.Show(under != null ? under.Transform : null);
    }

    /// <summary>Shows a short text over a place, here and on every other machine.</summary>
    /// <param name="call">The text in English.</param>
    public static void PlayEverywhere(string call, Vector3 at, Colour colour)
    {
        RoguelikeNetworkManager.Host?.Send(new CoopFx.ShoutMessage(at, call, colour), reliable: false);
        DamagePopup.SpawnText(at, call, colour, .08f);
    }

    /// <summary>Plays a sound here and on every other machine.</summary>
    /// <param name="value">Step of a row of blows, how far a single blow was charged, or a number that chooses the voice.</param>
    public static void PlayEverywhere(Heard sound, Vector3 at, float value = 0) =>
        CoopFx.Show(CoopFx.Kind.Sound, at, value, (byte)sound);

    internal static void Play(Heard sound, Vector3 at, float value)
    {
        switch (sound)
        {
            case Heard.Whiff or Heard.Swing: PlaySwing(at, (int)value, connected: sound == Heard.Swing); break;
            case Heard.HeavyWhiff or Heard.HeavyBlow: PlayHeavyRelease(at, value, connected: sound == Heard.HeavyBlow); break;
            case Heard.Whirlwind: PlayWhirlwind(at); break;
            case Heard.Dodge: PlayDodge(at); break;
            case Heard.GuardRaise: PlayGuardRaise(at); break;
            case Heard.Block: PlayBlock(at); break;
            case Heard.Ability: PlayAbility(at); break;
            case Heard.ThrallSwing: PlayEnemySwing(at); break;
            case Heard.GiantSwing: PlayGiantSwing(at); break;
            case Heard.SeskaDraw: PlaySeskaDraw(at); break;
            case Heard.SeskaSweep: PlaySeskaSweep(at, (int)value); break;
            case Heard.SeskaSpin: PlaySeskaSpin(at); break;
            case Heard.SeskaRustle: PlaySeskaRustle(at); break;
            case Heard.SeskaGuard: PlaySeskaGuard(at); break;
            case Heard.SeskaLeap: PlaySeskaLeap(at); break;
            case Heard.SeskaLand: PlaySeskaLand(at); break;
            case Heard.ChargeDrum or Heard.VolleyDrum: PlayWarDrum(volley: sound == Heard.VolleyDrum); break;
            case Heard.Drums: PlayDrums(); break;
            case Heard.Horn: PlayHorn(); break;
            case Heard.KnifeDraw: PlayKnifeDraw(at); break;
            case Heard.LightThrow or Heard.HeavyThrow: PlayThrow(at, light: sound == Heard.LightThrow); break;
            case Heard.Hit or Heard.CritHit: PlayHit(at, crit: sound == Heard.CritHit, pierce: false, crowd: false); break;
            case Heard.WeakSpot: PlaySeskaHit(at, knee: true); break;
            case Heard.Clang: PlayClang(at); break;
            case Heard.Slam: PlaySlam(at); break;
            case Heard.Shatter: PlayShatter(at); break;
            case Heard.ChainCast: PlayChainCast(at); break;
            case Heard.AllySwing: PlayAllySwing(at); break;
            case Heard.KinParry: PlayKinParry(at); break;
            case Heard.Roar: PlayRoar(at, (int)value); break;
            case Heard.Chest: PlayChest(); break;
            case Heard.WarCry: PlayWarCry(at, (int)value); break;
        }
    }
}
