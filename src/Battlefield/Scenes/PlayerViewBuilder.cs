using Battlefield.Audio;
using Battlefield.Battles;
using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Strongholds.Camps;
using Content.Strongholds.Fire;
using Content.Strongholds.Marks;
using Content.Strongholds.Siege;
using Content.Strongholds.Towers;

namespace Battlefield.Scenes;

/// <summary>
/// Prepares a battle for the local player: his commander and his camera, and where there are graphics, also the interface and the
/// sounds.
/// </summary>
internal sealed class PlayerViewBuilder(Scene scene, BattleTable table, Battleground land)
{
    public Commander Build(SceneObject match, BattleWaves waves, IReadOnlyList<EnemyCamp> camps)
    {
        var view = scene.Add("View").Add<CameraMove>();
        view.Ground = land;
        // In a match against people a smooth picture is worth more than a detailed one.
        if (land.Villages.Count > 1) view.FrameRate = 60;
        // The camera looks at the middle of the land until the player has a village.
        view.Transform.Position = new Vector3(land.Map.Width - 1, 0, land.Map.Depth - 1) * (Battleground.CellSize / 2);
        var commander = match.Add<Commander>();
        (commander.BattleWaves, commander.View) = (waves, view);
        (commander.ArtilleryEffect, commander.ThicketRegion) = (AbilityTemplates.Artillery, AbilityTemplates.Thicket);
        if (!Platform.Current.HasGraphics) return commander;
        (RenderSettings.Quality, Shader.DeferredVariants) = (BattleLens.Quality, BattleLens.LaterShaders);
        // Otherwise the first tower of each level would hold up the frame in which it rises, the first shell the one in which it bursts, and
        // the first cannon the one in which it appears.
        Game.WhenShown(TowerLook.Prepare);
        Game.WhenShown(PromotionMark.Prepare);
        Game.WhenShown(CampLook.Prepare);
        Game.WhenShown(ShellStrike.Prepare);
        Game.WhenShown(GroundMarks.Prepare);
        Game.WhenShown(CannonCart.Prepare);
        match.Add<BattleSounds>().View = match.Add<BattleFeel>().View = view;
        commander.LocalVillageChanged += Open;
        return commander;

        // The interface is about the player's village, and a guest has none until the host has let him in.
        void Open(Village? mine)
        {
            commander.LocalVillageChanged -= Open;
            AddOpeningView(view, mine!);
            AddInterface(commander, camps);
        }
    }

    /// <summary>Points the first view at the ruin beside the village, where building begins, or at the village if there is no ruin.</summary>
    private static void AddOpeningView(CameraMove view, Village mine) =>
        view.Add<OpeningView>().Goal = Tower.FindNearestRuin(mine).OrNull()?.Transform.Position ?? mine.Transform.Position;

    private void AddInterface(Commander commander, IReadOnlyList<EnemyCamp> camps)
    {
        var hud = scene.Add("HUD").Add<BattleInterface>();
        (hud.Commander, hud.RecruitmentBatches, hud.HelpStartsExpanded) = (commander, table.RecruitmentBatches, table.HelpStartsExpanded);
        if (table.Chapter is null) return;
        var narrator = hud.Add<CampaignNarrativePresenter>();
        (narrator.Commander, narrator.Camps) = (commander, camps);
        narrator.FlankCamp = table.Camps.Zip(camps).FirstOrDefault(static camp => camp.First.IsFlank).Second;
    }
}
