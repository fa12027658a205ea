using Application.Commands;
using Application.Game.Scenes;
using Application.Game.Settings;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Engine.Input;

namespace Battlefield.Hud;

// Loot to choose from, the way to the upgrades, and the end of the battle.
public sealed partial class BattleInterface
{
    private const string PausedNotice = "PAUSED";

    private RewardChoice? rewardChoice;
    private LootOpener? lootOpener;
    private LeaveQuestion? question;
    private float metaPointsBefore;
    private float? speedBefore;
    private bool hasEnded, isLeaving, isAway;

    /// <summary>Whether the player was asked something in the last frame. Then Escape only answers that.</summary>
    private bool wasAsking;

    /// <summary>Whether a question, a choice of loot or the last page must be answered first.</summary>
    public bool IsAsking => IsEndShown || question != null && question.Owner.Active || rewardChoice is { IsOpen: true };

    /// <summary>Whether Escape or B has cancelled something in this frame, so that the same press leads no further.</summary>
    public bool HasCancelled { get; private set; }

    private void BindEnd()
    {
        metaPointsBefore = PlayerRecord.Instance.MetaPoints;
        Commander.BattleWaves!.OnGameCompleted += ShowEnd;
        hud.Buttons.Upgrades.Clicked += AskToLeave;
        lootOpener = LootOpener.Of(this);
        if (lootOpener != null) lootOpener.RewardOffered += Offer;
    }

    private void UnbindEnd()
    {
        if (Commander.OrNull()?.BattleWaves.OrNull() is { } waves) waves.OnGameCompleted -= ShowEnd;
        if (lootOpener != null) lootOpener.RewardOffered -= Offer;
    }

    private void Offer(LootOffer offer)
    {
        // The match refuses the choice of a player whose village has fallen.
        if (hasEnded || Village.OrNull() is { IsDefeated: true }) return;
        // Hints that the player can't have read by now are given again after his choice.
        hinted.RemoveWhere(hud.IsUnread);
        hud.ClearNotices();
        if (rewardChoice is null) (rewardChoice = new(hud.Page)).Closed += ContinueBattle;
        PauseBattle();
        rewardChoice.Show(offer.Texts, option =>
        {
            // While a match waits, its host would refuse the choice, and the loot stays where it is.
            if (!MustWait()) offer.Select(option);
        });
        Sound("lootSounds");
        rewardChoice.Lay(Screen.IsPortrait);
    }

    /// <summary>Stops the battle while the player chooses, unless others play with him.</summary>
    private void PauseBattle()
    {
        if (!ownsTime) return;
        speed.CancelPress();
        // If the player has stopped the battle himself, he also lets it go on.
        if (Clock.Scale > 0) (speedBefore, Clock.Scale) = (Clock.Scale, 0);
    }

    private void ContinueBattle()
    {
        if (speedBefore is { } speedToRestore && Clock.Scale == 0) Clock.Scale = speedToRestore;
        speedBefore = null;
    }

    /// <summary>Stops the battle while the player is in another window, and tells him that it waits.</summary>
    private void PauseWhileAway()
    {
        // A bot plays on, even if the window lost the focus before the bot began.
        if (!Screen.HasFocus && !Input.IgnoresDevices)
        {
            isAway = true;
            PauseBattle();
            // Other notices stay for seconds only, and are read first.
            if (ownsTime && !IsAsking && hud.CurrentNotice.Length == 0) hud.Tell(PausedNotice, float.PositiveInfinity);
            return;
        }
        if (!isAway) return;
        hud.RemoveNotice(PausedNotice);
        // The click that brings the player back may already have opened a question.
        if (IsAsking) return;
        isAway = false;
        ContinueBattle();
    }

    private void ShowEnd(bool won, int metaPoints)
    {
        hasEnded = true;
        speed.CancelPress();
        question.OrNull()?.Close();
        rewardChoice?.Close();
        abilities.Cancel();
        hud.ClearNotices();
        if (ownsTime) Clock.Scale = 0;
        Sound(won ? "victory" : "defeat");
        if (match != null) Run(CloseMatch(won));
        else ShowGameOver(won);
    }

    private void ShowGameOver(bool won)
    {
        var (progress, waves) = (PlayerRecord.Instance, Commander.BattleWaves!.CurrentWave);
        GameOver end = new(hud.Page, won);
        end.Present(
            Math.Max(won ? waves : waves - 1, 0), ((int)(progress.MetaPoints - metaPointsBefore), progress.MetaPoints),
            (progress.ConquestPointsEarnedThisRun, progress.ConquestPoints));
        end.Again.Clicked += () => LeaveBy(new RestartMatchCommand());
        end.Upgrades.Clicked += () => LeaveBy(new NavigateSceneCommand(SceneRoute.Upgrades));
        end.Leave.Clicked += () => LeaveBy(new NavigateSceneCommand(SceneRoute.MainMenu));
    }

    /// <summary>
    /// Cancels what the player is aiming, reading or has selected. If there is nothing to cancel, asks whether he wants to leave the
    /// battle.
    /// </summary>
    private void CancelOrLeave()
    {
        HasCancelled = true;
        if (abilities.IsTargeting) abilities.Cancel();
        else if (help is { IsShown: true }) help.Collapse();
        else if (Commander.SelectedEntity != null) Commander.ClearSelection();
        else HasCancelled = false;
        if (!HasCancelled && match == null) AskToLeave();
    }

    private void AskToLeave()
    {
        if (isLeaving || IsAsking) return;
        speed.CancelPress();
        question = LeaveQuestion.Ask(hud.Page, Commander.CanPauseLocally, () => LeaveBy(new NavigateSceneCommand(SceneRoute.Upgrades)));
    }

    private void ToggleMute()
    {
        if (Audio.BattleSounds.Instance.OrNull() is { } sounds) _ = Dispatch(new SetAudioStateCommand(!sounds.FxEnabled));
    }

    /// <summary>Leaves the battle by a command. Until that is done or refused, further ones are ignored.</summary>
    private async void LeaveBy<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        if (isLeaving) return;
        isLeaving = true;
        if (!await Dispatch(command)) hud.Answer("You can't get there now");
        isLeaving = false;
    }

    private async ValueTask<bool> Dispatch<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        try
        {
            var result = await Shell.Commands.DispatchAsync(command);
            if (!result.IsSuccess) Log.Warning(result.Message.Length > 0 ? result.Message : $"The command failed: {result.Code}.", this);
            return result.IsSuccess;
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            return false;
        }
    }
}
