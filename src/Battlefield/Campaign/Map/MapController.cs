using Application.Game.Scenes;
using Application.Game.Villages;
using Battlefield.Campaign.Mountains;
using Battlefield.Casting;
using Battlefield.Hearing;
using Battlefield.Land;
using Content.Armies;
using Engine.Input;

namespace Battlefield.Campaign;

/// <summary>Shows how far the player has come, and leads into the villages that are open to him.</summary>
public sealed class MapController : CampaignScreen
{
    private AccountPanel? account;

    protected override bool IsOccupied => account != null && account.IsOpen;

    protected override async void Build()
    {
        try
        {
            var map = await Shell.Queries.QueryAsync(new GetMapQuery());
            Standing[] standings =
            [
                .. map.Villages.Select(static village =>
                    village.Completed ? Standing.Won : village.Unlocked ? Standing.Open : Standing.Locked),
            ];
            MapScreen screen = new(standings, mobile: false, Enter);
            if (Accounts != null) account = AccountPanel.Create(screen.Account, Accounts);
            PrepareBattle(standings);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!Input.Down(Key.Escape) || TextField.TookKeys) return;
        if (IsOccupied) account!.Close();
        else Go(SceneRoute.MainMenu);
    }

    /// <summary>While the player looks around, the next battle is made ready.</summary>
    private static void PrepareBattle(Standing[] standings)
    {
        Army.Film();
        SoundManager.Prepare();
        var next = Math.Max(Array.IndexOf(standings, Standing.Open), 0);
        Battleground.Prepare(BattleScenes.Campaign[next]);
    }

    private void Enter(string scene)
    {
        if (scene == BattleScenes.Tutorial) Go(SceneRoute.Named(scene));
        else Dispatch(new EnterVillageCommand(MapVillageIdentity.FromSceneName(scene)));
    }
}
