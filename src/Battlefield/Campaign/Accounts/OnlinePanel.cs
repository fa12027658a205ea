namespace Battlefield.Campaign;

/// <summary>A dialog over one of the campaign's screens that talks to the service. What it still waits for goes with the screen.</summary>
public abstract class OnlinePanel : Component
{
    private readonly CancellationTokenSource lifetime = new();
    private Dialog? dialog;
    private Box page = null!;

    public bool IsOpen => dialog != null;

    protected CancellationToken Lifetime => lifetime.Token;

    /// <summary>Where everything stands while it is open.</summary>
    protected Box Panel => dialog!.Panel;

    public bool StandsOn(Box page) => this.page == page;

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

    /// <param name="size">In units of a page 1080 wide or high, whichever is less.</param>
    protected void OpenDialog(Vector2 size)
    {
        dialog = Dialog.Open(page, Name, size);
        dialog.AddClose(Abandon);
    }

    /// <summary>Told when the player turns away.</summary>
    protected virtual void Abandon()
    {
    }

    protected override void OnDestroy() => lifetime.Cancel();
}
