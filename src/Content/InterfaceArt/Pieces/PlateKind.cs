namespace Content.InterfaceArt.Pieces;

/// <summary>Kinds of plate that a panel or button can be cut from.</summary>
public enum PlateKind
{
    Panel, Card, Primary, Input, Disabled, Bronze, Selection, Counter, Note, Ability, ModalPanel, TreePanel, Dock, MutedCard, SelectedCard,
}
