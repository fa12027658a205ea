using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>Asks before the way to the upgrades ends a battle.</summary>
public sealed class LeaveQuestion
{
    public LeaveQuestion(Box page)
    {
        Box = Scrim.Over(page, "Upgrade confirmation");
        var panel = Box.Plate("Panel", Surface.ModalPanel).Box.Place(Edge.Middle, Edge.Middle, default, new(920, 800));
        Text("Title", "Leave current battle?", 58, new(792, 100), 278, TextRole.Heading);
        Text("Warning", "Opening upgrades will end this battle. Current battle progress will be lost.", 48, new(768, 236), 94, TextRole.Body);
        Stay = Action("Keep playing", -114, Surface.Primary);
        Leave = Action("Leave for upgrades", -266, Surface.Card);
        Entrance.On(panel);

        void Text(string name, string words, float size, Vector2 area, float y, TextRole voice)
        {
            var label = panel.Label(name, words, voice, size);
            label.Style = label.Style with { SmallestSize = size - 6 };
            label.Box.Place(Edge.Middle, Edge.Middle, new(0, y), area);
        }

        Button Action(string caption, float y, Surface surface)
        {
            var plate = panel.Plate(caption, surface);
            plate.Box.Place(Edge.Middle, Edge.Middle, new(0, y), new(792, 124));
            var button = plate.Tappable();
            plate.Box.Label("Label", caption, TextRole.Emphasis, 48).OneLine(42).Box.Place(Edge.Middle, Edge.Middle, default, new(712, 104));
            StoneBronzeUiTheme.ApplyButton(button, surface);
            return button;
        }
    }

    public Box Box { get; }

    public Button Stay { get; }

    public Button Leave { get; }
}
