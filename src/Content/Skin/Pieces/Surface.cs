namespace Content.Skin.Pieces;

/// <summary>The kinds of plate a panel or button can be cut from.</summary>
public enum Surface
{
    Panel, Card, Primary, Input, Disabled, Bronze, Selection, Counter, Note, Ability, ModalPanel, TreePanel, Dock, MutedCard, SelectedCard,
}
