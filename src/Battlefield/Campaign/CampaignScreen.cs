using Application.Commands;
using Application.Game.Scenes;
using Battlefield.Casting;
using Battlefield.Match.Shell;

namespace Battlefield.Campaign;

/// <summary>A screen between two battles. It is built anew for every shape of the window, and its orders go the way of all orders.</summary>
public abstract class CampaignScreen : Component
{
    private LocalGameRuntime? game;
    private (int Width, int Height) builtFor;

    protected LocalGameRuntime Shell =>
        game ??= LocalGameComposition.Create(CampaignScenes.MainMenu, "", CampaignScenes.Upgrades, BattleScenes.Campaign);

    protected abstract void Build();

    protected override void OnStart()
    {
        builtFor = (Screen.Width, Screen.Height);
        Build();
    }

    protected override void OnUpdate()
    {
        if (builtFor == (Screen.Width, Screen.Height)) return;
        builtFor = (Screen.Width, Screen.Height);
        Game.Load(Owner.Scene.Name);
    }

    protected override void OnDestroy() => game?.Dispose();

    /// <summary>Builds it anew, as what it shows has changed.</summary>
    protected void Renew() => builtFor = default;

    protected void Go(SceneRoute route) => Dispatch(new NavigateSceneCommand(route));

    protected async void Dispatch<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        try
        {
            var result = await Shell.Commands.DispatchAsync(command);
            if (!result.IsSuccess) Log.Warning($"{command.GetType().Name} was refused: {result.Code}. {result.Message}", this);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
