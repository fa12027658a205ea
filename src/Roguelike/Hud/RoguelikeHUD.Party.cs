/*
 * Adds the ways into a shared game to the title and, once a network session runs, the views for
 * its players. BuildPartyEntry and BuildAccount prepare the title. RefreshParty is meant to be
 * called repeatedly: it updates the status and makes the session views the first time it finds the
 * network active. CountFoes gives the number of foes for host, client and solo play alike.
 */
using Content.Skin.Pieces;
using Roguelike.Online;
using Varrow.Online;

namespace Roguelike.Hud;

/// <summary>What only a party needs. Its views are made when a session begins.</summary>
public sealed partial class RoguelikeHUD
{
    private const string OwnMachine = "127.0.0.1";

    /// <summary>The button of the account, where there is one, has the corner to itself.</summary>
    private static readonly Vector2 AccountCorner = new(40, 32), AccountSize = new(320, 90);

    private RoguelikeAccountDialog? accountDialog;
    private CoopStatsView? coopStrip, gameOverTable;
    private Label? coopStatus;
    /// <summary>
    /// The real time before which a client reuses its last count of foes.
    /// </summary>
    private float nextFoeCount;

    /// <summary>Where one hosts a party or joins one.</summary>
    private void BuildPartyEntry()
    {
        if (!Touch)
        {
            var corner = titlePanel.Group("Party");
            // Moves the group above the account button: the corner at (40, 32) with a height of 90
            // gives (16, 114).
            if (SupabaseConfig.IsConfigured) corner.Position = new(AccountCorner.X - 24, AccountCorner.Y + AccountSize.Y - 8);
            JoinBox.Create(corner, game, () => game.StartCoop(host: false, OwnMachine));
            BuildPvpPlate(corner);
            return;
        }
        // Inserted at the front, so these three come before the title buttons that are already in
        // the list.
        titleButtons.InsertRange(0,
        [
            Entry("Host", "HOST", -255, () => game.StartCoop(host: true, OwnMachine)),
            Entry("Join", "JOIN", 255, game.JoinByDiscovery), Entry("Pvp", "", 0, OpenPvp, -418),
        ]);
        coopStatus = titlePanel.Label("CoopStatus", "", TextRole.Small, 22, Centre, new(0, -498), 900, UiFactory.MutedInk);

        Button Entry(string name, string label, float x, Action onTap, float y = -298)
        {
            var plate = titlePanel.Plate(name, Surface.Card, Centre, Centre, new(x, y), TitleRowCell, 1.6f);
            var words = plate.Box.Label("Label", label, TextRole.Caption, 32, Centre, default, 240);
            // An empty label marks the entry whose name is set literally and not translated.
            if (label.Length == 0) NamePvp(words);
            return plate.Tappable(onTap);
        }
    }

    private void BuildAccount()
    {
        var services = RoguelikeAccountRuntime.GetOrCreate();
        // Without account services there is no button, and accountDialog stays null.
        if (services == null) return;
        accountDialog = RoguelikeAccountDialog.Create(canvas.Box, services);
        var entry = titlePanel.Plate("AccountEntry", Surface.Card, BottomLeft, BottomLeft, AccountCorner, AccountSize, 1.6f);
        entry.Box.Label("Label", "Zevrin account", TextRole.Body, 28, Centre, default, 280).BestFit(23);
        titleButtons.Add(entry.Tappable(accountDialog.Show));
    }

    private void RefreshParty()
    {
        if (coopStatus != null) LocalizedText.Set(coopStatus, game.CoopStatus);
        UpdatePvpPicker();
        // The strip doubles as the mark that the session views exist. Without this check each call
        // would stack up another set.
        if (!RoguelikeNetworkManager.IsNetworkActive || coopStrip != null) return;
        coopStrip = CoopStatsView.Create(skin, hudRoot, "CoopStats", Touch ? 30 : 24, markBest: false);
        coopStrip.Box.Place(TopLeft, TopLeft, new(32, -132), coopStrip.Box.Extra);
        PlacePartyStrip();
        CoopSpectator.Create(skin, hudRoot, game, Touch);
        gameOverTable = CoopStatsView.Create(skin, gameOverPanel, "CoopTable", 30, markBest: true);
        gameOverTable.Box.Place(Top, Top, new(0, -16), gameOverTable.Box.Extra);
    }

    /// <summary>On glass the health bar stands above the party.</summary>
    private void PlacePartyStrip()
    {
        if (coopStrip == null || !Touch) return;
        var health = healthBar.Box;
        // The bar's height counts with its scale, and 14 is left free. A bar at -20, 50 high and
        // scaled by 1.2, puts the strip at -94.
        coopStrip.Box.Position = coopStrip.Box.Position with { Y = health.Position.Y - health.Scale.Y * health.Extra.Y - 14 };
    }

    /// <summary>A client counts the foes that it sees, and adds those whom the host has still in store.</summary>
    private int CountFoes()
    {
        if (!RoguelikeNetworkManager.IsRemoteClient) return game.Waves != null ? game.Waves.AliveCount : 0;
        // Searching the scene is limited to four times a second. In between the number already
        // shown is returned.
        if (Clock.RealNow < nextFoeCount) return shownAlive;
        nextFoeCount = Clock.RealNow + .25f;
        return SceneQuery.All<Foe>().Count(static foe => !foe.IsDead) + WaveManager.RemotePendingFoes;
    }
}
