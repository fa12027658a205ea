using Battlefield.Battles;
using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Hearing;
using Battlefield.Hud;
using Battlefield.Land;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Battlefield.View;

namespace Battlefield.Casting;

/// <summary>Gives a player his place before a battle: his hand and his eye, and where there is a picture, all that he reads and hears.</summary>
internal sealed class SeatBuilder(Scene scene, BattleTable table, Battleground land)
{
    public Commander Build(SceneObject match, BattleWaves spawns, IReadOnlyList<EnemyCamp> camps)
    {
        var view = scene.Add("View").Add<CameraMove>();
        view.Ground = land;
        // Against people each moment counts, and a smooth picture goes before a fine one.
        if (land.Villages.Count > 1) view.FrameRate = 60;
        // There he looks until he has a village.
        view.Transform.Position = new Vector3(land.Map.Width - 1, 0, land.Map.Depth - 1) * (Battleground.CellSize / 2);
        var hand = match.Add<Commander>();
        (hand.BattleWaves, hand.View) = (spawns, view);
        (hand.ArtilleryEffect, hand.ThicketRegion) = (Abilities.Artillery, Abilities.Thicket);
        if (!Platform.Current.HasGraphics) return hand;
        (RenderSettings.Quality, Shader.Later) = (BattleLens.Quality, BattleLens.LaterShaders);
        match.Add<BattleSounds>().View = match.Add<BattleFeel>().View = view;
        hand.LocalVillageChanged += Open;
        return hand;

        // All that he reads is about his village, which a guest learns of when his host has let him in.
        void Open(Village? mine)
        {
            hand.LocalVillageChanged -= Open;
            Look(view, mine!);
            Read(hand, camps);
        }
    }

    /// <summary>A ruin is where building begins; what stands already explains itself.</summary>
    private void Look(CameraMove view, Village mine)
    {
        var first = view.Add<FirstLook>();
        (first.Goal, first.LeavesRoom) = (Tower.RuinNextTo(mine).OrNull()?.Transform.Position ?? mine.Transform.Position, table.HelpStartsExpanded);
    }

    private void Read(Commander hand, IReadOnlyList<EnemyCamp> camps)
    {
        var hud = scene.Add("HUD").Add<BattleInterface>();
        (hud.Controller, hud.RecruitmentBatches, hud.HelpStartsExpanded) = (hand, table.RecruitmentBatches, table.HelpStartsExpanded);
        if (table.Chapter is null) return;
        var narrator = hud.Add<CampaignNarrativePresenter>();
        (narrator.Controller, narrator.Camps) = (hand, camps);
        narrator.FlankCamp = table.Camps.Zip(camps).FirstOrDefault(static camp => camp.First.IsFlank).Second;
    }
}
