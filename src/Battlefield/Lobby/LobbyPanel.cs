using Application.Commands;
using Application.Game.Lobby;
using Application.Queries;
using Battlefield.Campaign;
using Battlefield.Hud;
using Battlefield.Network;
using Content.InterfaceArt.Pieces;
using Engine.Input;

namespace Battlefield.Lobby;

/// <summary>
/// The panel on which players find each other, over the arena in which they will meet. It is built anew when its subject changes;
/// smaller changes leave everything in its place under the player's hands.
/// </summary>
[OnlyOne]
[Order(110)]
public sealed partial class LobbyPanel : Component, ILobbyView
{
    /// <summary>Units of the page along the screen's shorter side, how far panels stay from its edges, and what that leaves.</summary>
    private const float ShortSide = 1080, Margin = 24, Available = ShortSide - 2 * Margin;

    /// <summary>Width of a panel on a wide screen, and the free space at both ends of its rows and between things in a row.</summary>
    private const float WidestPanel = 980, Inset = 44, Gap = 14;

    private const float MapWidth = 160, HeaderGap = 10;

    /// <summary>Free space between the last buttons of a panel and its carved lower edge.</summary>
    private const float BelowButtons = 64;

    private static readonly Colour Error = StoneBronzeUiTheme.Hex(0x801310);

    private readonly List<(Button Button, PlateKind Surface, float Scale, Func<bool>? IsUsable)> actions = [];
    private LobbyPresenter? presenter;
    private LobbyState? state, drawn;
    private (int Width, int Height, Vector4 Safe) builtFor;
    private BattleInterface? battle;
    private Box? page, shade;
    private Label? status;
    private string taunt = "";

    /// <summary>The state that the player sees; null before there is one.</summary>
    public LobbyState? Shown => state;

    private static (int Width, int Height, Vector4 Safe) Shape => (Screen.Width, Screen.Height, Screen.SafeArea);

    /// <summary>Factor by which rows are taller on upright screens, where thumbs have room.</summary>
    private static float Growth => Screen.IsPortrait ? 1.2f : 1;

    private static float PanelWidth => Screen.IsPortrait ? Available : WidestPanel;

    /// <summary>Connects the panel to a game's session, through which the player meets others.</summary>
    public void Install(ICommandBus commands, IQueryBus queries, IChallengeBrowserReadModelUpdates updates)
    {
        presenter?.Dispose();
        presenter = new(commands, queries, updates, this, Owner.Scene.Name);
        Do(static lobby => lobby.SynchronizeAsync());
    }

    /// <summary>Shows the state of a match for as long as it lasts.</summary>
    public void Follow(IQueryBus match, CancellationToken lifetime) => presenter?.Follow(match, lifetime);

    /// <summary>Called when the match has changed, to show its new state.</summary>
    public void RefreshMatch() => Do(static lobby => lobby.RefreshMatchAsync());

    public void Show(LobbyState state) => this.state = state;

    protected override void OnLateUpdate()
    {
        // While a match's arena is built, the player still sees this one, whose interface has nothing to do with that match.
        if (state == null || Game.EndsScene) return;
        var isNew = !ReferenceEquals(state, drawn);
        if (builtFor != Shape || isNew && ChangesLayout(state)) Build();
        else if (isNew) Refresh();
        drawn = state;
        GamepadMap.LeaveTextField();
        if (!TextField.TookKeys)
        {
            if (state.Page == LobbyPage.Match) EnableKeysToLeave();
            else ReadKeys();
        }
        // Comes last, so that the Escape that closed a page over the strip doesn't also select the strip's button.
        PlaceStrip();
    }

    protected override void OnDestroy()
    {
        presenter?.Dispose();
        Clear();
    }

    /// <summary>Moves the focus with a stick, a cross or keys. The first push selects the most important button.</summary>
    private void ReadKeys()
    {
        var step = GamepadMap.DPadPush;
        if (Focus.Selected != null)
        {
            if (step != default) Focus.Move(step);
        }
        else if (step != default || GamepadMap.StickPush != default)
            Focus.Selected = actions.Where(static action => action.Button.IsUsable)
                .OrderByDescending(static action => action.Surface == PlateKind.Primary).FirstOrDefault().Button;
        if (state!.Page == LobbyPage.Challenges)
        {
            FollowFocus();
            if (Input.Down(Key.Tab)) tauntField.Enter();
        }
        if (!Input.Down(Key.Escape) && !Input.Down(GamepadMap.B)) return;
        // Leaving a match that is being prepared takes a second press, since other players may already be in it.
        if (state.Page == LobbyPage.Practice) Focus.Selected = actions.Find(static action => action.Button.Name == "Leave").Button;
        else GoToMap();
    }

    /// <summary>
    /// Lets keys leave a match. As they also move warriors and the camera, Escape or the gamepad's Back must select the button first.
    /// </summary>
    private void EnableKeysToLeave()
    {
        if (actions is not [var (leave, _, _, _)] || !leave.Owner.Active) return;
        // Steps between the battle's own buttons would lead here, and against bots the next press ends the match. A player whose village has
        // fallen loses nothing.
        leave.TakesFocus = battle.OrNull()?.Commander.LocalVillage.OrNull() is { IsDefeated: true };
        // While the player waits, the buttons that step back elsewhere lead out of the match as well.
        var stepsBack = Input.Down(Key.Escape) || !state!.IsFighting && (Input.Down(GamepadMap.B) || Input.Down(GamepadMap.Start));
        // A player who only drops what he aims or has selected goes on with Enter or A.
        var leaves = stepsBack && battle.OrNull() is not { HasCancelled: true } || Input.Down(GamepadMap.Back);
        var stays = Input.Down(Key.Escape) || Input.Down(GamepadMap.B) || Input.Axis("Horizontal") != 0 || Input.Axis("Vertical") != 0;
        if (leaves) Focus.Selected = Focus.Selected == leave ? null : leave;
        else if (Focus.Selected == leave && stays) Focus.Selected = null;
    }

    /// <summary>Whether a new state changes the layout.</summary>
    private bool ChangesLayout(LobbyState next) =>
        drawn == null || drawn.Page != next.Page || drawn.IsFighting != next.IsFighting || drawn.HasEnded != next.HasEnded
        || drawn.Arena != next.Arena || !drawn.Session.BotLobby.Slots.SequenceEqual(next.Session.BotLobby.Slots);

    private void Build()
    {
        var isAnother = drawn?.Page != state!.Page;
        var chosen = KeyOf(Focus.Selected) ?? chosenBefore;
        chosenBefore = null;
        Clear();
        (builtFor, status) = (Shape, null);
        page = UiFactory.Page("PvPChallengesPanel", MathF.Min(Screen.Width, Screen.Height) / ShortSide, 5);
        // The battle's own interface stays off until the match begins.
        if (battle.OrNull() is null) battle = Find.First<BattleInterface>();
        if (battle != null)
        {
            battle.Enabled = state.Page == LobbyPage.Match;
            // Here keys and the stick choose buttons. The land behind them would slide on with each step.
            battle.Commander.View.IgnoresKeys = !battle.Enabled;
        }
        // A guest who has yet to be let in would see another part of the land for a moment, and then his village.
        else if (state.Page == LobbyPage.Match) shade = Scrim.Over(page, "Shade");
        var area = MapScreen.AddSafeArea(page);
        var panel = state.Page switch
        {
            LobbyPage.Challenges => BuildChallenges(area),
            LobbyPage.Recovery => BuildRecovery(area),
            LobbyPage.Practice => BuildPractice(area),
            _ => BuildMatch(area),
        };
        if (isAnother)
        {
            EntranceAnimation.On(panel);
            // A player whose match has ended, or waits for his return, must read that first.
            NewPage.Open(isKnown: drawn?.IsFighting != true && state.Page != LobbyPage.Recovery);
        }
        Refresh();
        // A match begins when a rival comes, whatever is selected then. The next press is meant to send people, not to leave.
        if (!state.IsFighting) Select(chosen);
    }

    /// <summary>Returns what tells a button from all others, even when it is built anew. In the list, it is the name of its row.</summary>
    private static string? KeyOf(Button? button) =>
        button == null ? null : (button.Owner.GetInParents<ScrollView>() == null ? button.Owner : button.Transform.Parent!.Owner).Name;

    /// <summary>Selects a button that was built anew, unless it is gone.</summary>
    private void Select(string? key) => Focus.Selected = actions.Find(action => KeyOf(action.Button) == key).Button.OrNull() ?? Focus.Selected;

    private void Clear()
    {
        actions.Clear();
        if (strip != null) battle.OrNull()?.Hud?.Solid.Remove(strip);
        strip = null;
        if (page == null) return;
        page.Owner.HideAndDestroy();
        page = null;
    }

    private void Refresh()
    {
        if (status != null)
        {
            LocalizedText.Set(status, SafeText.Line(state!.Words));
            status.Colour = state.HasFailed ? Error : state.Page == LobbyPage.Challenges ? UiFactory.MutedInk : UiFactory.Ink;
        }
        if (state!.Page == LobbyPage.Challenges) ListChallenges();
        foreach (var (button, surface, scale, isUsable) in actions)
        {
            var usable = !state.IsBusy && isUsable?.Invoke() != false;
            if (button.Interactable == usable) continue;
            button.Interactable = usable;
            button.Dress(surface, scale);
        }
    }

    /// <summary>Adds a panel: in the middle of an upright screen, at the left of a wide one.</summary>
    private static Box AddPanel(Box area, string name, Vector2 size, PlateKind surface = PlateKind.ModalPanel)
    {
        var panel = area.Plate(name, surface, surface == PlateKind.ModalPanel ? .9f : 1).Box;
        Vector2 corner = new(Screen.IsPortrait ? .5f : 0, 1), room = area.Size - new Vector2(2 * Margin);
        return panel.Place(corner, corner, new(Screen.IsPortrait ? 0 : Margin, -Margin), Vector2.Min(size, room));
    }

    /// <summary>Adds a row with the way back to the map and the page's title.</summary>
    /// <param name="right">Width at the right that is left free for other buttons.</param>
    private Box AddHeader(RowStack rows, float right = MapWidth + HeaderGap)
    {
        var header = rows.Row("HeaderRow", 84);
        var map = header.Button("Map", "Map", PlateKind.Card, 26, GoToMap);
        FocusHalo.Around(map);
        map.Get<Box>()!.AtSide(right: false, MapWidth);
        header.Label("Title", "ARENA", TextRole.Caption, 34).OneLine(22).Box.Fill(new(MapWidth + HeaderGap, 0), new(right, 0));
        return header;
    }

    private void GoToMap() => Do(static lobby => lobby.GoToMapAsync());

    /// <summary>Adds a button that, like all others, can't be used while an action runs.</summary>
    private Box AddAction(
        Box parent, string name, string caption, PlateKind surface, float letters, Func<LobbyPresenter, Task> act, Func<bool>? isUsable = null,
        float scale = 1.4f)
    {
        var button = parent.Button(name, caption, surface, letters, () => Do(act), scale);
        button.Owner.GetInChildren<Label>()!.OneLine(.6f * letters);
        FocusHalo.Around(button);
        actions.Add((button, surface, scale, isUsable));
        return button.Get<Box>()!;
    }

    /// <summary>Runs an action. If it fails, the panel already tells the player, so errors are only logged.</summary>
    private async void Do(Func<LobbyPresenter, Task> act)
    {
        if (presenter is not { } lobby) return;
        lobby.Name = PlayerName.Current;
        try
        {
            await act(lobby);
        }
        catch (OperationCanceledException)
        {
            // The player has left the lobby.
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
