using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>The health bar of a hero in the party. A fallen hero's fills again while his friends revive him.</summary>
internal sealed class PartyBar
{
    private readonly Image trough, rescue, health;
    private readonly Label mark;
    private bool wasFallen;

    public PartyBar(UlmarUiSkin skin, Box parent, Vector2 at, Vector2 cell, float size)
    {
        trough = parent.Plate(
            "HealthTrough", PlateKind.Input, new(0, 1), new(0, 1), new(at.X + 4, at.Y - .22f * cell.Y), new(cell.X - 8, .56f * cell.Y), 3);
        (rescue, health) = (Fill("Rescue"), Fill("Health"));
        mark = trough.Box.Label("Fallen", "", TextRole.Caption, .72f * size, UiFactory.Blood);
        LocalizedText.Set(mark, "FALLEN");
        mark.BestFit(.45f * size);
        mark.Box.Fill();
        mark.Owner.SetActive(false);

        Image Fill(string name)
        {
            var made = trough.Box.Image(name, skin.BarFill);
            made.Fill = ImageFill.FromLeft;
            made.Box.Fill(3);
            return made;
        }
    }

    public void SetVisible(bool on) => trough.Owner.SetActive(on);

    public void Show(PlayerController hero, int colour)
    {
        if (hero.Health == null) return;
        var tint = CoopStatsView.PlayerColours[colour];
        var (fallen, current, most) = (hero.Health.IsDead, hero.Health.CurrentHealth, hero.Health.MaxHealth);
        (health.Colour, health.Amount) = (tint, fallen || most <= 0 ? 0 : Math.Clamp(current / most, 0, 1));
        (rescue.Colour, rescue.Amount) = (tint.Faded(.45f), fallen ? hero.KinReviveProgress : 0);
        if (fallen == wasFallen) return;
        wasFallen = fallen;
        mark.Owner.SetActive(fallen);
        Log.Info($"[Roguelike] coop bar P{colour + 1} {(fallen ? "fallen" : "up")} hp={MathF.Ceiling(current)}/{MathF.Ceiling(most)}");
    }
}
