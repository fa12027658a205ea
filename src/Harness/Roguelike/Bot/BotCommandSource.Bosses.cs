using System.Numerics;

namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    /// <summary>Seconds before the forge bursts by which a heavy blow must begin to break it.</summary>
    private const float ForgeNotice = 1.1f;

    private const float StruggleEvery = .15f;

    private double forgeSwingUntil, steelGuardUntil;

    /// <summary>Whether an ambusher holds this hero down. His commands then reach the game only through the ambusher.</summary>
    private bool IsPinned => AbrekAmbusher.Pinning != null && !ReferenceEquals(hero.CommandSource, this);

    private void Struggle(ref PlayerCommands commands)
    {
        if (Now < nextAttackTime) return;
        commands.LightAttack = true;
        nextAttackTime = Now + StruggleEvery;
    }

    /// <summary>Rolls away from where the steel giant lands or spins, and guards when her sword comes down.</summary>
    private bool EvadeSwordGiant(ref PlayerCommands commands, Vector3 toTarget)
    {
        var away = toTarget.Length() > .1f ? -toTarget.Unit() : -Vector3.UnitZ;
        if (SeskaMoves.SpinIn(At) is >= 0 and <= .2f && hero.DodgeReady())
        {
            Roll(ref commands, away);
            return true;
        }
        if (DeveloperSettings.SeskaBot.Is("chop")) return false;
        if (SeskaMoves.LandingIn(At) is >= 0 and <= .18f and var landing && hero.DodgeReady())
        {
            Roll(ref commands, away);
            Log.Info($"[Roguelike] bot rolls from Seska's landing, {landing:0.00}s out");
            return true;
        }
        var blow = SeskaMoves.BlowIn(At);
        // A blow lands in the first frame after it is due, so the guard stays up a little longer.
        if (blow is >= 0 and <= .14f) steelGuardUntil = Now + blow + .05f;
        if (Now <= steelGuardUntil) return !hero.GuardBroken && (commands.Guard = true);
        return blow is >= 0 and <= .5f;
    }

    /// <summary>Breaks the smith's forge, and avoids fire and the serpent's bite.</summary>
    private bool EvadeFireBosses(ref PlayerCommands commands, Vector3 toTarget)
    {
        if (BreakForge(ref commands)) return true;
        var ahead = toTarget.Length() > .1f ? toTarget.Unit() : Vector3.UnitZ;
        var bite = SarmakMoves.BiteIn(At);
        if (bite > .25f)
        {
            heavyHoldUntil = Now;
            return true;
        }
        if (bite >= 0 && hero.DodgeReady())
        {
            Roll(ref commands, Aside(ahead));
            Log.Info($"[Roguelike] bot rolls from Sarmak's bite, {bite:0.00}s out");
            return true;
        }
        if (FireRingWave.Arriving(At, 1.4f) && hero.DodgeReady())
        {
            Roll(ref commands, ahead);
            Log.Info("[Roguelike] bot rolls through a ring of fire");
            return true;
        }
        if (!BurnZone.InDanger(At, out var escape)) return false;
        commands.Move = DirectionToMove(escape);
        return true;
    }

    private bool BreakForge(ref PlayerCommands commands)
    {
        var burst = PkharmatBoss.BreakableBurst(At, 2.8f, out var smith);
        var swinging = Now < forgeSwingUntil;
        if (burst >= 0 && (burst >= ForgeNotice || swinging)) commands.Move = DirectionToMove(Way(smith).Unit());
        if (swinging) return true;
        if (burst < ForgeNotice || hero.Class == HeroClass.Bowman) return false;
        commands.HeavyAttack = true;
        (heavyHoldUntil, forgeSwingUntil, nextAttackTime) = (Now, Now + .9f, Now + 1.2f);
        Log.Info($"[Roguelike] bot swings a heavy into Pkharmat's burst, {burst:0.00}s out");
        return true;
    }
}
