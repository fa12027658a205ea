using System.Numerics;

namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    /// <summary>Seconds before the forge bursts by which a heavy blow must begin to break it.</summary>
    private const float ForgeNotice = 1.1f;

    /// <summary>Seconds between two presses of the attack button while an ambusher holds the hero down.</summary>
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

    /// <summary>
    /// Rolls away from where the steel giant lands or spins, and guards when her sword comes down. Returns whether the hero is busy with
    /// that.
    /// </summary>
    private bool EvadeSwordGiant(ref PlayerCommands commands, Vector3 toTarget)
    {
        var away = toTarget.Length() > .1f ? -toTarget.Unit() : -Vector3.UnitZ;
        if (SeskaMoves.SpinIn(Position) is >= 0 and <= .2f && hero.DodgeReady())
        {
            Roll(ref commands, away);
            return true;
        }
        if (DeveloperSettings.SeskaBot.Is("chop")) return false;
        if (SeskaMoves.LandingIn(Position) is >= 0 and <= .18f and var secondsToLanding && hero.DodgeReady())
        {
            Roll(ref commands, away);
            Log.Info($"[Roguelike] bot rolls from Seska's landing, {secondsToLanding:0.00}s out");
            return true;
        }
        var secondsToBlow = SeskaMoves.BlowIn(Position);
        // A blow lands in the first frame after it is due, so the guard stays up a little longer.
        if (secondsToBlow is >= 0 and <= .14f) steelGuardUntil = Now + secondsToBlow + .05f;
        if (Now <= steelGuardUntil)
        {
            if (hero.GuardBroken) return false;
            commands.Guard = true;
            return true;
        }
        return secondsToBlow is >= 0 and <= .5f;
    }

    /// <summary>Breaks the smith's forge, and avoids fire and the serpent's bite. Returns whether the hero is busy with that.</summary>
    private bool EvadeFireBosses(ref PlayerCommands commands, Vector3 toTarget)
    {
        if (BreakForge(ref commands)) return true;
        var toTargetDirection = toTarget.Length() > .1f ? toTarget.Unit() : Vector3.UnitZ;
        var secondsToBite = SarmakMoves.BiteIn(Position);
        if (secondsToBite > .25f)
        {
            heavyHoldUntil = Now;
            return true;
        }
        if (secondsToBite >= 0 && hero.DodgeReady())
        {
            Roll(ref commands, ChooseSide(toTargetDirection));
            Log.Info($"[Roguelike] bot rolls from Sarmak's bite, {secondsToBite:0.00}s out");
            return true;
        }
        if (FireRingWave.Arriving(Position, 1.4f) && hero.DodgeReady())
        {
            Roll(ref commands, toTargetDirection);
            Log.Info("[Roguelike] bot rolls through a ring of fire");
            return true;
        }
        if (!BurnZone.InDanger(Position, out var escape)) return false;
        commands.Move = DirectionToMove(escape);
        return true;
    }

    private bool BreakForge(ref PlayerCommands commands)
    {
        var secondsToBurst = PkharmatBoss.BreakableBurst(Position, 2.8f, out var smith);
        var isSwinging = Now < forgeSwingUntil;
        if (secondsToBurst >= 0 && (secondsToBurst >= ForgeNotice || isSwinging)) commands.Move = DirectionToMove(FlatOffset(smith).Unit());
        if (isSwinging) return true;
        if (secondsToBurst < ForgeNotice || hero.Class == HeroClass.Bowman) return false;
        commands.HeavyAttack = true;
        (heavyHoldUntil, forgeSwingUntil, nextAttackTime) = (Now, Now + .9f, Now + 1.2f);
        Log.Info($"[Roguelike] bot swings a heavy into Pkharmat's burst, {secondsToBurst:0.00}s out");
        return true;
    }
}
