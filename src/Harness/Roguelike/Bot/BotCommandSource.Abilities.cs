namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    private double nextGuestAbilityTime;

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
    /// Presses the first ability that is ready, once a second at most. The host doesn't tell a guest whether it makes sense now.
    /// </summary>
    private bool PressGuestAbility(ref PlayerCommands commands)
    {
        if (Now < nextGuestAbilityTime || hero.Get<HeroNetwork>() is not { } net) return false;
        for (var slot = 0; slot < AbilityBar.SlotCount; slot++)
        {
            if (net.Slot(slot) is not { Name.Length: > 0 } ability || net.ReadyIn(ability) > 0) continue;
            nextGuestAbilityTime = Now + 1;
            commands.PressAbility(slot);
            Log.Info($"[Roguelike] client bot pressed slot {slot}: {ability.Name} x{ability.Level}");
            return true;
        }
        return false;
    }
}
