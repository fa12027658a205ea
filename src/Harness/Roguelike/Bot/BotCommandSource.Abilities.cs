namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    private double nextGuestAbilityTime;
    private int lastGuestSlot;

    private bool FireReadyAbilities(ref PlayerCommands commands)
    {
        if (RoguelikeNetworkManager.IsRemoteClient) return PressGuestAbility(ref commands);
        if (hero.Abilities.OrNull() is not { } bar) return false;
        for (var slot = 0; slot < AbilityBar.SlotCount; slot++)
        {
            if (bar.Get(slot).OrNull() is not { } ability || !bar.CanUse(slot) || !ability.WantsAutoUse()) continue;
            commands.PressAbility(slot);
            return true;
        }
        return false;
    }

    /// <summary>
    /// The host tells a guest when his abilities are ready, but not whether one makes sense now. So the bot uses them in turn while
    /// foes are near.
    /// </summary>
    private bool PressGuestAbility(ref PlayerCommands commands)
    {
        if (Now < nextGuestAbilityTime || hero.Get<HeroNetwork>() is not { } net || CountFoesNear(Position, PushReach) == 0) return false;
        for (var i = 1; i <= AbilityBar.SlotCount; i++)
        {
            var slot = (lastGuestSlot + i) % AbilityBar.SlotCount;
            if (net.Slot(slot) is not { Name.Length: > 0 } ability || net.ReadyIn(ability) > 0) continue;
            (lastGuestSlot, nextGuestAbilityTime) = (slot, Now + 1);
            commands.PressAbility(slot);
            Log.Info($"[Roguelike] client bot pressed slot {slot}: {ability.Name} x{ability.Level}");
            return true;
        }
        return false;
    }
}
