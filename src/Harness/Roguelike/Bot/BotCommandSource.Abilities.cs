namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    private double nextToldAbilityTime;
    private int toldSlot;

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
        if (Now < nextToldAbilityTime || hero.Get<HeroNetwork>() is not { } net || CountFoesNear(At, PushReach) == 0) return false;
        for (var i = 1; i <= AbilityBar.SlotCount; i++)
        {
            var slot = (toldSlot + i) % AbilityBar.SlotCount;
            if (net.Slot(slot) is not { Name.Length: > 0 } told || net.ReadyIn(told) > 0) continue;
            (toldSlot, nextToldAbilityTime) = (slot, Now + 1);
            commands.PressAbility(slot);
            Log.Info($"[Roguelike] client bot pressed slot {slot}: {told.Name} x{told.Level}");
            return true;
        }
        return false;
    }
}
