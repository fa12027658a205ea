using Application.Commands;
using Application.Game.Scenes;
using Application.Game.Settings;
using Battlefield.Economy;
using Battlefield.Economy.Loot;

namespace Battlefield.Hud;

// Loot to choose from, the way to the upgrades, and how it all ended.
public sealed partial class UIController
{
    /// <summary>For how long a wound of the village is seen, in real seconds.</summary>
    private const float DamageDuration = 1.4f;

    private RewardChoice? rewards;
    private LootManager? loot;
    private WoundWatch wounds;
    private float metaPointsBefore;
    private float damagedAt = float.NegativeInfinity, flash;

    private void BindEnd()
    {
        wounds = new(Village!.Get<HealthComponent>()!);
        metaPointsBefore = MetaProgressionManager.Instance.MetaPoints;
        Controller.SpawnController!.OnGameCompleted += ShowEnd;
        hud.Buttons.Upgrades.Clicked += AskToLeave;
        loot = LootManager.Of(this);
        if (loot != null) loot.RewardOffered += Offer;
    }

    private void UnbindEnd()
    {
        if (Controller != null && Controller.SpawnController != null) Controller.SpawnController.OnGameCompleted -= ShowEnd;
        if (loot != null) loot.RewardOffered -= Offer;
    }

    private void Flash(HealthComponent health)
    {
        if (wounds.Look(health) > 0) damagedAt = Clock.RealNow;
        flash = Math.Clamp(1 - (Clock.RealNow - damagedAt) / DamageDuration, 0, 1);
    }

    private void Offer(LootOffer offer)
    {
        rewards ??= new(hud.Page);
        rewards.Show(offer.Texts, offer.Select);
        rewards.Lay(Screen.Width < Screen.Height);
    }

    private void ShowEnd(bool won, int metaPoints)
    {
        speed.CancelPress();
        Clock.Scale = 0;
        var (progress, waves) = (MetaProgressionManager.Instance, Controller.SpawnController!.CurrentWave);
        GameOver end = new(hud.Page);
        end.Present(
            won, Math.Max(won ? waves : waves - 1, 0), ((int)(progress.MetaPoints - metaPointsBefore), progress.MetaPoints),
            (progress.ConquestPointsEarnedThisRun, progress.ConquestPoints));
        end.Again.Clicked += () => Dispatch(new RestartMatchCommand());
        end.Upgrades.Clicked += () => Dispatch(new NavigateSceneCommand(SceneRoute.Upgrades));
        end.Menu.Clicked += () => Dispatch(new NavigateSceneCommand(SceneRoute.MainMenu));
    }

    private void AskToLeave()
    {
        speed.CancelPress();
        var pace = Clock.Scale;
        if (Controller.CanPauseLocally) Clock.Scale = 0;
        LeaveQuestion question = new(hud.Page);
        question.Stay.Clicked += Close;
        question.Leave.Clicked += () =>
        {
            Close();
            Dispatch(new NavigateSceneCommand(SceneRoute.Upgrades));
        };

        void Close()
        {
            Clock.Scale = pace;
            question.Box.Owner.Destroy();
        }
    }

    private void ToggleMute()
    {
        if (Hearing.SoundManager.Instance.OrNull() is { } sounds) Dispatch(new SetAudioStateCommand(!sounds.FxEnabled));
    }

    private async void Dispatch<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        try
        {
            var result = await Shell.Commands.DispatchAsync(command);
            if (!result.IsSuccess) Log.Warning(result.Message.Length > 0 ? result.Message : $"That isn't to be had now: {result.Code}.", this);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
