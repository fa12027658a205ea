using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Shell;
using Engine.Input;

namespace Battlefield.Hud;

/// <summary>
/// Shows a battle to the player, and turns his input into commands. The battle doesn't depend on it, and goes on just the same without
/// it.
/// </summary>
[OnlyOne]
[Order(100)]
public sealed partial class BattleInterface : Component
{
    /// <summary>Speed at which a battle begins, as a factor.</summary>
    private const float FirstSpeed = 2;

    private BattleHud hud = null!;
    private GameSpeedButton speed = null!;
    private LocalGameRuntime? game;
    private (int Width, int Height) laidFor;
    private bool ownsTime;

    /// <summary>The local player's commander. Scenes set it.</summary>
    public Commander Commander { get; set; } = null!;

    /// <summary>Numbers of warriors that one tap can recruit. Scenes set them.</summary>
    public IReadOnlyList<int> RecruitmentBatches { get; set; } = [1, 5];

    /// <summary>The interface; null before the first frame. It is hidden while this component is disabled.</summary>
    public BattleHud? Hud => hud;

    /// <summary>Whether the battle has ended, or a page shows the player how he has fared.</summary>
    public bool IsEndShown => hasEnded || defeatPage is not null;

    private Village? Village => Commander.LocalVillage;

    private LocalGameRuntime Shell => game ??= LocalGameComposition.Create("MainMenu", Owner.Scene.Name, "VarrowUpgrades");

    protected override void OnStart()
    {
        hud = new();
        speed = hud.Buttons.Speed.Add<GameSpeedButton>();
        // Only a player who is alone can stop or speed up the battle. An arena without others is the land behind the lobby.
        ownsTime = Commander.EnsureMatchCommands() && Commander.CanPauseLocally && Commander.Get<ArenaMatch>() is null;
        speed.Owner.SetActive(ownsTime);
        if (ownsTime) speed.Initialize(FirstSpeed);
        hud.Buttons.Sound.Clicked += ToggleMute;
        Add<GarrisonQuantityView>().Commander = Commander;
        var offscreenMarks = Add<OffscreenAttentionIndicator>();
        (offscreenMarks.Hud, offscreenMarks.View) = (hud, Commander.View);
        offscreenMarks.ShouldReport = tower => match == null || tower.OwnerVillage.OrNull() is { } owner && IsAlly(owner);
        UiFactory.Tapped += Tick;
        BindStandings();
        BindStatus();
        BindRecruits();
        BindShop();
        BindAbilities();
        BindEnd();
        BindStory();
        BindDebugging();
        CatchUp(offscreenMarks);
    }

    protected override void OnEnable() => hud?.Page.Owner.SetActive(true);

    protected override void OnDisable() => hud?.Page.OrNull()?.Owner.SetActive(false);

    protected override void OnLateUpdate()
    {
        if (laidFor != (Screen.Width, Screen.Height))
        {
            laidFor = (Screen.Width, Screen.Height);
            hud.Lay(Screen.Width, Screen.Height);
            rewardChoice?.Lay(Screen.IsPortrait);
            if (help is not null) MoveNarrationFrom(shownPlace);
        }
        PauseWhileAway();
        HasCancelled = false;
        var stepsBack = Input.Down(Key.Escape) || Input.Down(GamepadMap.B);
        if (stepsBack && rewardChoice is { IsOpen: true }) rewardChoice.Close();
        else if (stepsBack && !wasAsking) CancelOrLeave();
        // The question also pauses the battle, which is what this button does elsewhere.
        else if (Input.Down(GamepadMap.Start) && !wasAsking && match == null) AskToLeave();
        ReadKeys();
        hud.IsDisabled = Commander.View.IgnoresKeys = wasAsking = IsAsking;
        if (Village.OrNull() is { } ownVillage) Show(ownVillage);
        if (!IsAsking) hud.UpdateNotices();
    }

    protected override void OnDestroy()
    {
        UiFactory.Tapped -= Tick;
        Clock.Scale = 1;
        game?.Dispose();
        UnbindShop();
        UnbindEnd();
        UnbindStandings();
    }

    private void Show(Village ownVillage)
    {
        ShowStatus(ownVillage);
        // Notices are drawn over the last page, so news must not come after the end.
        if (!hasEnded) WatchForTheLastNight();
        ShowRecruits(ownVillage);
        ShowShop(ownVillage);
    }

    /// <summary>Shows a player who has returned to his match what happened before he had this interface.</summary>
    private void CatchUp(OffscreenAttentionIndicator marks)
    {
        if (match != null) HandleFall(match.PlaceOf(Village));
        // An onlooker can't take loot any more.
        if (isOnlooker) return;
        List<LootDrop> found = [];
        Owner.Scene.Find(found);
        foreach (var drop in found) marks.Show(drop.Transform, AttentionIndicatorStyle.Loot);
    }

    private void BindDebugging()
    {
        var dialog = Add<DebugDialog>();
        dialog.Place = () => (hud.Page, 1.6f * hud.Scale);
        if (Commander.OfflineMatch is { } match) dialog.BindDebugMatch(match.DebugCommands, match.DebugQueries);
    }

    private static void Tick() => Sound("hudTicks");

    private static void Sound(string slot) => Audio.BattleSounds.Instance.OrNull()?.Play(slot);
}
