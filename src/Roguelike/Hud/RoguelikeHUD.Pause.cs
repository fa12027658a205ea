using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private Box pausePanel = null!;

    private void BuildPause(Box parent)
    {
        pausePanel = MenuBackdrop(parent, "PausePanel", .55f);
        float height = Touch ? 810 : 650, middle = Touch ? 0 : 45;
        var slab = ui.Plate(pausePanel, "Slab", Surface.ModalPanel, Centre, Centre, new(0, middle), new(760, height));
        ui.Frame(slab, UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        var version = ui.Label(
            pausePanel, "Version", "", TextRole.Small, 24, Centre, new(0, middle - height / 2 - 30), 460, UiFactory.Chalk.Faded(.6f));
        ui.SetPlain(version, BuildStamp.Label);
        ui.Label(slab.Box, "Paused", "PAUSED", TextRole.Heading, 72, Top, new(0, -150), 400);
        Flank(slab.Box, Top, 220, -150);
        ui.Rule(slab.Box, "Divider", Top, new(0, -214), 440);
        GraphicsSwitch(slab.Box, Touch ? -560 : -452);
        LanguageSwitch(slab.Box, "PauseLanguage", Top, new(0, Touch ? -690 : -560), 1);
        if (Touch)
        {
            BigButton(slab.Box, "Resume", "Resume", -300, Surface.Primary, game.Resume);
            BigButton(slab.Box, "Abandon", "Abandon the run", -430, Surface.Card, game.Restart);
        }
        else
        {
            var width = ui.Key(slab.Box, "Esc", TopLeft, 170, -290, 46);
            ui.Label(slab.Box, "Or", "/", TextRole.Body, 26, TopLeft, new(170 + width + 16, -290), 20, UiFactory.MutedInk);
            ui.Key(slab.Box, "Enter", TopLeft, 170 + width + 40, -290, 46);
            ui.Label(slab.Box, "Resume", "—  resume", TextRole.Body, 28, TopLeft, new(380, -290), 300, alignment: TextAlignment.Left);
            ui.Key(slab.Box, "Q", TopLeft, 170, -370, 46);
            ui.Label(slab.Box, "Abandon", "—  abandon the run", TextRole.Body, 28, TopLeft, new(380, -370), 300, alignment: TextAlignment.Left);
        }
        Entrance.On(pausePanel, 0);
        Entrance.On(slab.Box);
        pausePanel.Owner.SetActive(false);
    }

    private void BigButton(Box slab, string name, string label, float y, Surface surface, Action onTap)
    {
        var plate = ui.Plate(slab, name, surface, Top, Centre, new(0, y), new(480, 110), 1.4f);
        var text = ui.Label(
            plate.Box, "Label", label, TextRole.Caption, 30, Centre, default, 440, Varrow.Presentation.StoneBronzeUiTheme.TextOn(surface));
        UiFactory.BestFit(text, 18, 30);
        Tappable(plate, onTap);
    }
}
