using Application.Game.Scenes;
using Application.Game.Villages;
using Battlefield.Audio;
using Battlefield.Campaign.Mountains;
using Battlefield.Scenes;
using Battlefield.View;

namespace Battlefield.Campaign;

/// <summary>The campaign map's screen, which shows the player's progress and opens the villages that are unlocked.</summary>
public sealed class MapController : CampaignScreen
{
    private LanguageSelector? languages;

    protected override async void Build()
    {
        try
        {
            var map = await Shell.Queries.QueryAsync(new GetMapQuery());
            VillageProgress[] standings =
            [
                .. map.Villages.Select(static village =>
                    village.Completed ? VillageProgress.Won : village.Unlocked ? VillageProgress.Open : VillageProgress.Locked),
            ];
            MapScreen screen = new(standings, mobile: TouchSizes.AreUsed, Enter, Accounts != null);
            languages = screen.Languages;
            screen.Back.Clicked += () => OpenScene(SceneRoute.MainMenu);
            screen.Arena.Clicked += GoToArena;
            Add<WorldPointerSurface>().Clicked += (pixel, _) =>
            {
                if (screen.VillageAt(pixel) is { } village) Enter(village);
            };
            SetFirstFocus(screen.Next);
            PrepareBattle(standings);
            if (Accounts == null) return;
            var account = AccountPanel.Create(screen.Account, Accounts);
            Panels.AddRange([account, RankedCommunityPanel.Create(screen.Ranked, Accounts, account)]);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!WantsToLeave) return;
        if (languages != null && languages.IsOpen) languages.ToggleChoices();
        else OpenScene(SceneRoute.MainMenu);
    }

    /// <summary>Prepares the next battle while the player looks at the map.</summary>
    private static void PrepareBattle(VillageProgress[] standings)
    {
        BattleSounds.Prepare();
        var next = Math.Max(Array.IndexOf(standings, VillageProgress.Open), 0);
        BattleScenes.Prepare(BattleScenes.Campaign[next]);
    }

    private void Enter(string scene) => LeaveForBattle(() =>
    {
        if (scene == BattleScenes.Tutorial) OpenScene(SceneRoute.Named(scene));
        else Dispatch(new EnterVillageCommand(MapVillageIdentity.FromSceneName(scene)));
    });
}
