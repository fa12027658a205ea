using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Look of the panel for developers. It needs no beauty, only room for many buttons.</summary>
internal sealed class DebugPanel
{
    private static readonly Vector2 ButtonSize = new(120, 40);

    private readonly Box panel;
    private readonly Label wave, resources, enemies;
    private (int, long, int)? shown;

    public DebugPanel(Box page, float scale)
    {
        var dimmer = page.Image("DebugDialog", null, new(0, 0, 0, .5f));
        dimmer.TakesPointers = true;
        Box = dimmer.Box;
        panel = Box.Image("DebugPanel", null, new(.2f, .2f, .2f, .9f)).Box.Place(Anchor.Middle, Anchor.Middle, default, new(400, 500));
        panel.Scale = new(scale);
        Text("Title", "DEBUG DIALOG", 200, 24);
        wave = Text("CurrentWaveText", "Current Wave: 0", 150, 16);
        resources = Text("CurrentResourcesText", "Resources: 0", 120, 16);
        enemies = Text("EnemyCountText", "Enemies Alive: 0", 90, 16);
        var plate = panel.Image("WaveInput", null, Colour.White);
        plate.Box.Place(Anchor.Middle, Anchor.Middle, new(-50, -70), new(80, 30));
        WaveInput = plate.Field("1", 14, 4);
        var close = panel.Plate("CloseButton", PlateKind.Bronze, 2);
        close.Box.Place(Vector2.One, Vector2.One, new(-16), new(44));
        Close = close.Tappable();
        StoneBronzeUiTheme.ApplyCloseButton(Close);
    }

    public Box Box { get; }

    public bool IsShown => Box.Owner.ActiveSelf;

    public TextField WaveInput { get; }

    public Button Close { get; }

    public void Add(string caption, Vector2 at, Action act, Vector2? size = null)
    {
        var plate = panel.Image(caption, null, new(.3f, .3f, .3f));
        plate.Box.Place(Anchor.Middle, Anchor.Middle, at, size ?? ButtonSize);
        plate.Tappable(act);
        plate.Box.Label("Text", caption, TextRole.Body, 14, Colour.White).BestFit(9);
    }

    public void Present(int currentWave, long purse, int alive)
    {
        if (shown == (currentWave, purse, alive)) return;
        shown = (currentWave, purse, alive);
        LocalizedText.Set(wave, $"Current Wave: {currentWave}");
        LocalizedText.Set(resources, $"Resources: {purse}");
        LocalizedText.Set(enemies, $"Enemies Alive: {alive}");
    }

    private Label Text(string name, string english, float y, float size)
    {
        var label = panel.Label(name, english, TextRole.Body, size, Colour.White);
        label.Box.Place(Anchor.Middle, Anchor.Middle, new(0, y), new(300, 1.3f * size));
        return label;
    }
}
