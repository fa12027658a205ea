using Application.Game.Lobby;
using Application.Game.Scenes;

namespace Application.Tests.Game;

public class GameValueTests
{
    [Fact]
    public void A_route_to_a_named_scene_needs_a_name()
    {
        Assert.Throws<ArgumentException>("sceneName", () => SceneRoute.Named("   "));
        Assert.False(default(SceneRoute).IsValid);
        Assert.Equal(SceneRoute.Named("Arena"), SceneRoute.Named("Arena"));
        Assert.NotEqual(SceneRoute.Named("Arena"), SceneRoute.Named("arena"));
        Assert.Equal(["Arena", "Game"], [$"{SceneRoute.Named("Arena")}", $"{SceneRoute.Game}"]);
    }

    [Theory]
    [InlineData("PvPArena", "PvPCrossroads", "DUEL  1v1", "12")]
    [InlineData("PvPCrossroads", "PvPCrossroadsTeams", "CROSSROADS  1v1v1v1", "1234")]
    [InlineData("PvPCrossroadsTeams", "PvPCrossroadsMixed", "CROSSROADS  2v2", "1122")]
    [InlineData("PvPCrossroadsMixed", "PvPArena", "CROSSROADS  1v2v1", "1232")]
    [InlineData("pvparena", "PvPArena", "DUEL  1v1", "12")]
    [InlineData(null, "PvPArena", "DUEL  1v1", "12")]
    public void Every_arena_has_its_sides_and_leads_to_the_next(string? scene, string next, string caption, string teams)
    {
        Assert.Equal(next, PvPArenaCatalog.Next(scene));
        Assert.Equal(caption, PvPArenaCatalog.Caption(scene));
        Assert.Equal(teams.Length == 4, PvPArenaCatalog.IsFourSlot(scene));
        Assert.Equal(teams, string.Concat(teams.Select((_, slot) => PvPArenaCatalog.TeamForSlot(scene, slot))));
        Assert.Throws<ArgumentOutOfRangeException>("slot", () => PvPArenaCatalog.TeamForSlot(scene, teams.Length));
        Assert.Throws<ArgumentOutOfRangeException>("slot", () => PvPArenaCatalog.TeamForSlot(scene, -1));
    }

    [Fact]
    public void A_lobby_slot_without_an_occupant_is_open()
    {
        Assert.True(new BotLobbySlotReadModel(1, "slot.1", null!, false, false).IsOpen);
        var browser = new ChallengeBrowserReadModel(false, null, null, false, null, false, botLobby: null);
        Assert.Same(BotLobbyReadModel.Inactive, browser.BotLobby);
    }
}
