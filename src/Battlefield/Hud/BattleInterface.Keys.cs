using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Engine.Input;

namespace Battlefield.Hud;

// Control by keys or a gamepad: some keys go from stronghold to stronghold, others from card to card.
public sealed partial class BattleInterface
{
    /// <summary>
    /// Real seconds after which a player who has reached his village or a captured camp by keys has chosen it, and isn't on the way to
    /// another place.
    /// </summary>
    private const float FocusDelay = .8f;

    /// <summary>The battle's own button that had the focus before the player began to steer the view, or null.</summary>
    private Button? focusAtRest;
    private bool wasSteering;

    /// <summary>
    /// The place where recruits would start from now on, if the player has reached it by keys but not yet chosen it, and the real time at
    /// which he will have.
    /// </summary>
    private EntitySelectionTarget? passedStart;
    private double selectsPassedAt;

    /// <summary>The loot that keys have opened last, and what was selected then. A player who leaves it there gets past it.</summary>
    private (EntitySelectionTarget? Loot, EntitySelectionTarget? Selected) openedLoot;

    private void ReadKeys()
    {
        if (Input.TakesText) return;
        var step = GamepadMap.DPadPush;
        if (Commander.SelectedEntity != null) passedStart = null;
        if (passedStart != null && Clock.RealNow >= selectsPassedAt) Commander.SelectEntity(passedStart);
        if (!IsAsking && (Input.Down(Key.Tab) || Input.Down(GamepadMap.RB))) ChooseNext(Input.Held(Key.LeftShift) ? -1 : 1);
        else if (!IsAsking && Input.Down(GamepadMap.LB)) ChooseNext(-1);
        // Players without a mouse send people with one hand while the other moves the view, which has taken the focus off their card.
        if (wasSteering && !IsAsking && Focus.Selected == null && (Input.Down(GamepadMap.A) || Input.Down(Key.Return))
            && hud.Recruits.Roles.Any(role => role.Press == focusAtRest))
        {
            Focus.Selected = focusAtRest;
            Focus.Submit();
        }
        // The keys and the stick that steer the view move the focus as well, so it is taken away and comes back when they rest. If the
        // player aims an ability in this way, the next press uses it.
        var isSteering = !IsAsking && Commander.View.IsSteered;
        // On a page nothing is steered, so the same keys and the stick choose there.
        var isChoosing = IsAsking && GamepadMap.StickPush != default;
        if (isSteering) Focus.Selected = AimedAbility();
        else if (wasSteering && !IsAsking) Focus.Selected = AimedAbility().OrNull() ?? focusAtRest.OrNull();
        // A player who points needs no mark on a card.
        else if (!IsAsking && Input.Pointers.ToArray().Any(static pointer => pointer.Pressed)) Focus.Selected = null;
        else if (Focus.Selected == null && (step != default || isChoosing
            || !IsAsking && (Input.Held(Key.Left) || Input.Held(Key.Right) || Input.Held(Key.Up) || Input.Held(Key.Down))))
            Focus.Selected = FirstCard();
        else if (step != default) Focus.Move(step);
        // The button that leaves a match isn't one of the battle's, and must be selected anew: the next press may be meant to send people.
        if (!isSteering)
            focusAtRest = Focus.Selected.OrNull() is { } own && own.Owner.GetInParents<CanvasRoot>()?.Box == hud.Page ? own : null;
        wasSteering = isSteering;
        if (Focus.Selected.OrNull() is { } button && button.Owner.GetInChildren<FocusHalo>(includeInactive: true) == null) FocusHalo.Around(button);
    }

    /// <summary>Returns the first recruitment card, or else another button, such as an answer to a question.</summary>
    private Button? FirstCard() =>
        hud.Recruits.Roles.Select(static role => role.Press).Concat(Button.All).FirstOrDefault(static button => button.IsReachable);

    /// <summary>Returns the button of the ability that is being aimed, or null.</summary>
    private Button? AimedAbility()
    {
        foreach (var ability in hud.Abilities)
            if (ability.IsAimed) return ability.Press;
        return null;
    }

    /// <summary>Selects the next place that people can go to, those near the village first. Loot on the way is opened.</summary>
    private void ChooseNext(int step)
    {
        if (Village.OrNull() is not { } ownVillage) return;
        EntitySelectionTarget[] places =
        [
            .. Find.All<EntitySelectionTarget>()
                .Where(static place => place.Get<DestinationSelectionTarget>() != null || place.Get<LootDrop>() != null)
                .OrderBy(place => place.Owner == ownVillage.Owner)
                .ThenBy(place => Vector3.DistanceSquared(place.Transform.Position, ownVillage.Transform.Position)),
        ];
        if (places.Length == 0) return;
        var leftLoot = openedLoot.Selected == Commander.SelectedEntity ? openedLoot.Loot.OrNull() : null;
        // A match begins with a rival's village selected, from which the next place would be the player's own, where nobody can be sent.
        var selected = step > 0 && Commander.HasDefaultDestination ? null : Commander.SelectedEntity.OrNull();
        var current = Array.IndexOf(places, leftLoot ?? selected ?? passedStart.OrNull());
        var next = places[(Math.Max(current, step < 0 ? 0 : -1) + step + places.Length) % places.Length];
        Commander.View.Show(next.Transform.Position);
        // From the speed button or a boost, the next steps would lead past the people to send there.
        if (Focus.Selected.OrNull() is { } chosen && !hud.Recruits.Roles.Any(role => role.Press == chosen)) Focus.Selected = AimedAbility();
        (passedStart, openedLoot) = (null, default);
        if (next.Get<LootDrop>().OrNull() is { } loot)
        {
            openedLoot = (next, Commander.SelectedEntity);
            loot.Open();
            // The loot is looked at only now, but people are still sent to the selected place beside it.
            if (help != null && openedLoot.Selected.OrNull() is { } goal) MoveNarrationFrom(goal.Transform.Position);
        }
        else if (MovesStart(next))
        {
            // Selecting the village or a captured camp makes recruits start there, so it must not happen to a player who only goes past.
            Commander.ClearSelection();
            (passedStart, selectsPassedAt) = (next, Clock.RealNow + FocusDelay);
        }
        else Commander.SelectEntity(next);
    }

    /// <summary>Whether recruits would start at the place as soon as it is selected, and now start elsewhere.</summary>
    private bool MovesStart(EntitySelectionTarget place) =>
        (place.Owner == Village!.Owner || place.Get<EnemyCamp>().OrNull() is { IsCaptured: true } camp && camp.OwnerVillage == Village)
        && !Village.IsWarriorSpawnPoint(place.Get<WarriorDestination>());
}
