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

    [Fact]
    public void The_arenas_follow_each_other_in_a_ring_and_their_captions_say_who_plays_together()
    {
        var scene = PvPArenaCatalog.Duel;
        for (var arena = 0; arena < 4; arena++)
        {
            var teams = Enumerable.Range(0, PvPArenaCatalog.Seats(scene)).Select(slot => PvPArenaCatalog.TeamForSlot(scene, slot)).ToArray();
            var sides = string.Join('v', teams.CountBy(static team => team).Select(static side => side.Value));
            Assert.EndsWith($"  {sides}", PvPArenaCatalog.Caption(scene));
            Assert.Throws<ArgumentOutOfRangeException>("slot", () => PvPArenaCatalog.TeamForSlot(scene, teams.Length));
            Assert.Throws<ArgumentOutOfRangeException>("slot", () => PvPArenaCatalog.TeamForSlot(scene, -1));
            scene = PvPArenaCatalog.Next(scene);
            Assert.Equal(arena == 3, scene == PvPArenaCatalog.Duel);
        }
    }

    [Theory]
    [InlineData("pvparena")]
    [InlineData(null)]
    public void An_unknown_arena_counts_as_the_duel_and_leads_to_it(string? scene) =>
        Assert.Equal(
            (2, PvPArenaCatalog.Caption(PvPArenaCatalog.Duel), PvPArenaCatalog.Duel),
            (PvPArenaCatalog.Seats(scene), PvPArenaCatalog.Caption(scene), PvPArenaCatalog.Next(scene)));

    [Fact]
    public void A_lobby_slot_without_an_occupant_is_open()
    {
        Assert.True(new BotLobbySlotReadModel(1, "slot.1", null!, false, false).IsOpen);
        var browser = new ChallengeBrowserReadModel(false, null, null, false, null, false, botLobby: null);
        Assert.Same(BotLobbyReadModel.Inactive, browser.BotLobby);
    }
}
