using Content.InterfaceArt.Pieces;
using Engine.Input;

namespace Battlefield.Hud;

/// <summary>
/// Asks the player whether he wants to leave the battle for the upgrades. However the question closes, time then runs on as before.
/// </summary>
[OnlyOne]
public sealed class LeaveQuestion : Component
{
    private Action leave = null!;
    private Button? selectedBefore;
    private float? speedBefore;

    /// <param name="pauses">Whether the battle waits for the answer.</param>
    public static LeaveQuestion Ask(Box page, bool pauses, Action leave)
    {
        ArgumentNullException.ThrowIfNull(leave);
        var question = Scrim.Over(page, "Upgrade confirmation").Owner.Add<LeaveQuestion>();
        (question.leave, question.selectedBefore) = (leave, Focus.Selected);
        // If time already stands still, the code that stopped it also lets it go on.
        if (pauses && Clock.Scale > 0) (question.speedBefore, Clock.Scale) = (Clock.Scale, 0);
        Focus.Selected = question.Build();
        return question;
    }

    public void Close() => Owner.HideAndDestroy();

    protected override void OnUpdate()
    {
        if (Input.Down(Key.Escape) || Input.Down(GamepadMap.B) || Input.Down(GamepadMap.Start)) Close();
    }

    protected override void OnDisable()
    {
        if (speedBefore is { } speed) Clock.Scale = speed;
        Focus.Selected = selectedBefore;
        (speedBefore, selectedBefore) = (null, null);
    }

    private void Stay()
    {
        Close();
        // A second press would buy what was selected before.
        NewPage.Open(isKnown: true);
    }

    private void Confirm()
    {
        leave();
        // The battle would otherwise light up once more while the upgrades are built.
        if (!Game.EndsScene) Close();
    }

    /// <summary>Builds the question. Returns the button that does no harm if it is pressed carelessly.</summary>
    private Button Build()
    {
        var panel = Get<Box>()!.Plate("Panel", PlateKind.ModalPanel).Box.Place(Anchor.Middle, Anchor.Middle, default, new(920, 800));
        Text("Title", "Leave current battle?", 58, new(792, 100), 278, TextRole.Heading);
        Text("Warning", "Opening upgrades will end this battle. Current battle progress will be lost.", 48, new(768, 236), 94, TextRole.Body);
        var stay = Action("Keep playing", -114, PlateKind.Primary, Stay);
        FocusHalo.Around(stay, Action("Leave for upgrades", -266, PlateKind.Card, Confirm));
        EntranceAnimation.On(panel);
        return stay;

        void Text(string name, string words, float size, Vector2 area, float y, TextRole voice)
        {
            var label = panel.Label(name, words, voice, size);
            label.Style = label.Style with { SmallestSize = size - 6 };
            label.Box.Place(Anchor.Middle, Anchor.Middle, new(0, y), area);
        }

        Button Action(string caption, float y, PlateKind surface, Action act)
        {
            var plate = panel.Plate(caption, surface);
            plate.Box.Place(Anchor.Middle, Anchor.Middle, new(0, y), new(792, 124));
            var button = plate.Tappable(act);
            plate.Box.Label("Label", caption, TextRole.Emphasis, 48).OneLine(42).Box.Place(Anchor.Middle, Anchor.Middle, default, new(712, 104));
            StoneBronzeUiTheme.ApplyButton(button, surface);
            return button;
        }
    }
}
