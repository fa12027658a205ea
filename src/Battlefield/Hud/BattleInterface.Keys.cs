using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Engine.Input;

namespace Battlefield.Hud;

// All that pointers do here, for whoever has only keys or a pad: one goes from stronghold to stronghold, the others from card to card.
public sealed partial class BattleInterface
{
    /// <summary>Real seconds after which somebody who came to his village by keys means it, and not the next place.</summary>
    private const float Stay = .8f;

    private PadCross cross;
    private EntitySelectionTarget? passed;
    private double restsAt;

    private void ReadKeys()
    {
        var step = cross.Step();
        if (Input.TakesText) return;
        if (Controller.SelectedEntity != null) passed = null;
        if (passed != null && Clock.RealNow >= restsAt) Controller.SelectEntity(passed);
        if (!IsAsking && (Input.Down(Key.Tab) || Input.Down(GamepadMap.RB))) ChooseNext(Input.Held(Key.LeftShift) ? -1 : 1);
        else if (!IsAsking && Input.Down(GamepadMap.LB)) ChooseNext(-1);
        // Whoever moves the view or points has no use for a mark on a card.
        if (!IsAsking && (Controller.View.IsSteered || Input.Pointers.ToArray().Any(static pointer => pointer.Pressed))) Focus.Selected = null;
        else if (Focus.Selected == null && (step != default || Input.Held(Key.Left) || Input.Held(Key.Right) || Input.Held(Key.Up) || Input.Held(Key.Down)))
            Focus.Selected = FirstCard();
        else if (step != default) Focus.Move(step);
        if (Focus.Selected.OrNull() is { } button && button.Owner.GetInChildren<FocusHalo>(includeInactive: true) == null) FocusHalo.Around(button);
    }

    /// <summary>Whom to recruit; or what else can be pressed, such as the answers to a question.</summary>
    private Button? FirstCard() =>
        hud.Recruits.Roles.Select(static role => role.Press).Concat(Button.All).FirstOrDefault(static button => button.IsUsable && button.TakesFocus);

    /// <summary>Chooses the next place to which people can go, from the village outwards; loot on the way is opened.</summary>
    private void ChooseNext(int step)
    {
        if (Village.OrNull() is not { } own) return;
        EntitySelectionTarget[] places =
        [
            .. Find.All<EntitySelectionTarget>()
                .Where(static place => place.Get<DestinationSelectionTarget>() != null || place.Get<LootDrop>() != null)
                .OrderBy(place => place.Owner == own.Owner)
                .ThenBy(place => Vector3.DistanceSquared(place.Transform.Position, own.Transform.Position)),
        ];
        if (places.Length == 0) return;
        var now = Array.IndexOf(places, Controller.SelectedEntity.OrNull() ?? passed.OrNull());
        var next = places[(Math.Max(now, step < 0 ? 0 : -1) + step + places.Length) % places.Length];
        Controller.View.Show(next.Transform.Position);
        passed = null;
        if (next.Get<LootDrop>().OrNull() is { } loot) loot.Open();
        else if (next.Owner == own.Owner && hud.Recruits.SetOutFromCamp)
        {
            // Chosen at once, it would call the start of new people back from the camp for whoever only goes past.
            Controller.ClearSelection();
            (passed, restsAt) = (next, Clock.RealNow + Stay);
        }
        else Controller.SelectEntity(next);
    }
}
