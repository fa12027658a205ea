namespace Battlefield.Campaign;

/// <summary>A dialog of the campaign's screens that uses the online service. Its requests are cancelled when the screen is left.</summary>
public abstract class OnlinePanel : Component
{
    private readonly CancellationTokenSource lifetime = new();
    private Dialog? dialog;
    private Box page = null!;

    public bool IsOpen => dialog != null;

    /// <summary>Whether the player waits for an answer that he would never see if his screen were built anew.</summary>
    public virtual bool AwaitsAnswer => false;

    protected CancellationToken Lifetime => lifetime.Token;

    /// <summary>Box that holds the dialog's content; only there while the dialog is open.</summary>
    protected Box Panel => dialog!.Panel;

    public bool IsShownOn(Box page) => this.page == page;

    /// <summary>Opens the dialog, unless it is open already.</summary>
    public abstract void Open();

    /// <summary>Opens the dialog with what the player had chosen and typed in another one of its kind, before his screen was built anew.</summary>
    public abstract void Reopen(OnlinePanel former);

    public void Close()
    {
        if (!IsOpen) return;
        Abandon();
        dialog!.Close();
    }

    protected static T Make<T>(string name)
        where T : OnlinePanel, new()
    {
        var panel = new SceneObject(name).Add<T>();
        panel.page = UiFactory.Page(name, MathF.Min(Screen.Width, Screen.Height) / 1080f, 10);
        return panel;
    }

    /// <param name="size">Size in units of a page whose shorter side is 1080.</param>
    protected void OpenDialog(Vector2 size)
    {
        dialog = Dialog.Open(page, Name, size);
        dialog.AddClose(Abandon);
    }

    /// <summary>Called when the player closes the dialog.</summary>
    protected virtual void Abandon()
    {
    }

    protected override void OnDestroy() => lifetime.Cancel();
}
