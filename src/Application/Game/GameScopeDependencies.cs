using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Game.Settings;
using Application.Game.Villages;
using Application.Transactions;
using SharedKernel.Time;

namespace Application.Game;

/// <summary>What the whole game works with, challenges between players included.</summary>
public sealed class GameScopeDependencies(
    ISceneNavigationPort navigation,
    IApplicationLifetimePort application,
    IAudioSettingsPort audio,
    IProgressionPort progression,
    IMapAccessPort map,
    INetworkSessionPort network,
    ICommandContextFactory contextFactory,
    ICommandUnitOfWork unitOfWork,
    IClock clock)
    : LocalGameScopeDependencies(navigation, application, audio, progression, map, network, contextFactory, unitOfWork)
{
    public IClock Clock { get; } = Arguments.Required(clock);
}
