namespace Roguelike.Feel;

/// <summary>Sounds whose moment only the host knows. Their numbers are sent to guests.</summary>
public enum SharedSound : byte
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
    /// <param name="under">Body that the warning of a sweep stays under and turns with.</param>
    public static DangerMarkerPulse PlayEverywhere(Danger danger, Component? under = null)
    {
        RoguelikeNetworkManager.Host?.Send(new CoopFx.DangerMessage(danger, RoguelikeNetworkManager.IdOf(under), Clock.RealNow));
        return danger.Show(under != null ? under.Transform : null);
    }

    /// <summary>Shows a short text over a place, here and on every other machine.</summary>
    /// <param name="call">The text in English.</param>
    public static void PlayEverywhere(string call, Vector3 at, Colour colour)
    {
        RoguelikeNetworkManager.Host?.Send(new CoopFx.ShoutMessage(at, call, colour), reliable: false);
        DamagePopup.SpawnText(at, call, colour);
    }

    /// <summary>Plays a sound here and on every other machine.</summary>
    /// <param name="value">Step of a row of blows, how far a single blow was charged, or a number that chooses the voice.</param>
    public static void PlayEverywhere(SharedSound sound, Vector3 at, float value = 0) =>
        CoopFx.Show(CoopFx.Kind.Sound, at, value, (byte)sound);

    internal static void Play(SharedSound sound, Vector3 at, float value)
    {
        switch (sound)
        {
            case SharedSound.Whiff or SharedSound.Swing: PlaySwing(at, (int)value, connected: sound == SharedSound.Swing); break;
            // A host could send any number. A sound at a pitch of 0 would never end, and one that is too loud drowns all others.
            case SharedSound.HeavyWhiff or SharedSound.HeavyBlow:
                PlayHeavyRelease(at, Math.Clamp(value, 0, 1), connected: sound == SharedSound.HeavyBlow);
                break;
            case SharedSound.Whirlwind: PlayWhirlwind(at); break;
            case SharedSound.Dodge: PlayDodge(at); break;
            case SharedSound.GuardRaise: PlayGuardRaise(at); break;
            case SharedSound.Block: PlayBlock(at); break;
            case SharedSound.Ability: PlayAbility(at); break;
            case SharedSound.ThrallSwing: PlayEnemySwing(at); break;
            case SharedSound.GiantSwing: PlayGiantSwing(at); break;
            case SharedSound.SeskaDraw: PlaySeskaDraw(at); break;
            case SharedSound.SeskaSweep: PlaySeskaSweep(at, (int)value); break;
            case SharedSound.SeskaSpin: PlaySeskaSpin(at); break;
            case SharedSound.SeskaRustle: PlaySeskaRustle(at); break;
            case SharedSound.SeskaGuard: PlaySeskaGuard(at); break;
            case SharedSound.SeskaLeap: PlaySeskaLeap(at); break;
            case SharedSound.SeskaLand: PlaySeskaLand(at); break;
            case SharedSound.ChargeDrum or SharedSound.VolleyDrum: PlayWarDrum(volley: sound == SharedSound.VolleyDrum); break;
            case SharedSound.Drums: PlayDrums(); break;
            case SharedSound.Horn: PlayHorn(); break;
            case SharedSound.KnifeDraw: PlayKnifeDraw(at); break;
            case SharedSound.LightThrow or SharedSound.HeavyThrow: PlayThrow(at, light: sound == SharedSound.LightThrow); break;
            case SharedSound.Hit or SharedSound.CritHit: PlayHit(at, crit: sound == SharedSound.CritHit, pierce: false, crowd: false); break;
            case SharedSound.WeakSpot: PlaySeskaHit(at, knee: true); break;
            case SharedSound.Clang: PlayClang(at); break;
            case SharedSound.Slam: PlaySlam(at); break;
            case SharedSound.Shatter: PlayShatter(at); break;
            case SharedSound.ChainCast: PlayChainCast(at); break;
            case SharedSound.AllySwing: PlayAllySwing(at); break;
            case SharedSound.KinParry: PlayKinParry(at); break;
            case SharedSound.Roar: PlayRoar(at, (int)value); break;
            case SharedSound.Chest: PlayChest(); break;
            case SharedSound.WarCry: PlayWarCry(at, (int)value); break;
        }
    }
}
