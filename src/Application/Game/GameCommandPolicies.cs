using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Game.Settings;
using Application.Game.Villages;
using Application.Policies;

namespace Application.Game;

/// <summary>Which commands outside matches players may give, and with which values.</summary>
public static class GameCommandPolicies
{
    private const int LongestText = 255;

    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable("Command values are invalid.", "A player actor is required for this command.")
            .Player<NavigateSceneCommand>(command => command.Route.IsValid)
            .Player<EnterVillageCommand>(command => !command.VillageId.IsEmpty)
            .Player<RestartMatchCommand>()
            .Player<QuitApplicationCommand>()
            .Player<SetAudioStateCommand>()
            .Player<PurchaseProgressionUpgradeCommand>(command => !command.UpgradeId.IsEmpty)
            .Player<IssueChallengeCommand>(command =>
                Enum.IsDefined(command.Format) && Fits(command.Title) && Fits(command.HostName))
            .Player<CreateBotLobbyCommand>(command => Fits(command.Title) && Fits(command.HostName))
            .Player<ReserveBotSlotCommand>(command => command.SlotIndex >= 1)
            .Player<ReleaseBotSlotCommand>(command => command.SlotIndex >= 1)
            .Player<StartBotMatchCommand>()
            .Player<RefreshChallengesCommand>(command => Fits(command.DirectAddress))
            .Player<RequestChallengeCapacityCommand>(command => Fits(command.DirectAddress))
            .Player<JoinChallengeCommand>(command => command.ChallengeId >= 1)
            .Player<JoinDirectChallengeCommand>(command =>
                !string.IsNullOrWhiteSpace(command.Address) && Fits(command.Address) && Enum.IsDefined(command.Intent))
            .Player<WithdrawNetworkSessionCommand>()
            .Player<LeaveNetworkSessionCommand>()
            .Build();

    private static bool Fits(string text) => text.Length <= LongestText;
}
