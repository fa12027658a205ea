using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>The health bar of a hero in the party. A fallen hero's fills again while his friends revive him.</summary>
internal sealed class PartyBar
{
    private readonly Image trough, rescue, health;
    private readonly Label mark;
    private bool wasFallen;

    public PartyBar(UlmarUiSkin skin, Box parent, Vector2 position, Vector2 cell, float size)
    {
        trough = parent.Plate(
            "HealthTrough", PlateKind.Input, new(0, 1), new(0, 1), new(position.X + 4, position.Y - .22f * cell.Y),
            new(cell.X - 8, .56f * cell.Y), 3);
        (rescue, health) = (Fill("Rescue"), Fill("Health"));
        mark = trough.Box.Label("Fallen", "", TextRole.Caption, .72f * size, UiFactory.Blood);
        LocalizedText.Set(mark, "FALLEN");
        mark.BestFit(.45f * size);
        mark.Box.Fill();
        mark.Owner.SetActive(false);

        Image Fill(string name)
        {
            var bar = trough.Box.Image(name, skin.BarFill);
            bar.Fill = ImageFill.FromLeft;
            bar.Box.Fill(3);
            return bar;
        }
    }

    public void SetVisible(bool on) => trough.Owner.SetActive(on);

    public void Show(PlayerController hero, int colour)
    {
        if (hero.Health == null) return;
        var tint = CoopStatsView.PlayerColours[colour];
        var (fallen, current, max) = (hero.Health.IsDead, hero.Health.CurrentHealth, hero.Health.MaxHealth);
        (health.Colour, health.Amount) = (tint, fallen || max <= 0 ? 0 : Math.Clamp(current / max, 0, 1));
        (rescue.Colour, rescue.Amount) = (tint.Faded(.45f), fallen ? hero.KinReviveProgress : 0);
        if (fallen == wasFallen) return;
        wasFallen = fallen;
        mark.Owner.SetActive(fallen);
        Log.Info($"[Roguelike] coop bar P{colour + 1} {(fallen ? "fallen" : "up")} hp={MathF.Ceiling(current)}/{MathF.Ceiling(max)}");
    }
}
