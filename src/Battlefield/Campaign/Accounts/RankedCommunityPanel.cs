using Application.Community;
using Battlefield.Accounts;
using Battlefield.Network;

namespace Battlefield.Campaign;

/// <summary>
/// Ranked play: leaderboards of players and tayps by period, and the player's own tayp. Only one request runs at a time, and the result
/// of a cancelled one is ignored. After every change the panel is built anew.
/// </summary>
public sealed partial class RankedCommunityPanel : OnlinePanel
{
    private const string Loading = "Loading…", Unavailable = "Ranked services are unavailable.";

    private AccountRuntimeBootstrap accounts = null!;
    private RankedCommunityService service = null!;
    private LeaderboardRuntimeBootstrap leaderboards = null!;
    private AccountPanel account = null!;
    private Box? content;
    private CancellationTokenSource? operation;

    /// <summary>Number of the latest request. The answer to an earlier one is ignored.</summary>
    private int latestRequest;
    private bool busy, failed, showingTayps, hasSharedName;
    private string status = "";

    /// <param name="cornerButton">Button that opens the panel.</param>
    public static RankedCommunityPanel Create(Button cornerButton, AccountRuntimeBootstrap accounts, AccountPanel account)
    {
        var panel = Make<RankedCommunityPanel>("Ranked play");
        (panel.accounts, panel.service, panel.leaderboards, panel.account) = (accounts, accounts.Community, accounts.Boards, account);
        cornerButton.Owner.SetActive(true);
        cornerButton.Clicked += panel.Open;
        return panel;
    }

    public override void Open()
    {
        if (IsOpen) return;
        OpenDialog(IsWide ? new(1560, 984) : new(1000, 1600));
        Run(Refresh);
    }

    public override void Reopen(OnlinePanel former)
    {
        var other = (RankedCommunityPanel)former;
        (mode, period, subject, showingTayps, list) = (other.mode, other.period, other.subject, other.showingTayps, other.list);
        (search, taypName, requiresApproval) = (other.search, other.taypName, other.requiresApproval);
        Open();
    }

    protected override void Abandon()
    {
        latestRequest++;
        operation?.Cancel();
        busy = false;
    }

    private async void Run(Func<CancellationToken, Task> work)
    {
        if (busy || !IsOpen) return;
        var request = ++latestRequest;
        operation = CancellationTokenSource.CreateLinkedTokenSource(Lifetime);
        (busy, failed, status) = (true, false, Loading);
        var message = "";
        try
        {
            // The work first clears outdated data, so the panel is drawn after it has begun.
            var done = DoSignedIn(work, operation.Token);
            Render();
            await done;
        }
        catch (OperationCanceledException)
        {
            // The player has closed the panel or left the screen.
        }
        catch (Exception error)
        {
            // Only the messages of these exceptions are written for players.
            message = error is InvalidOperationException ? error.Message : Unavailable;
            if (error is not InvalidOperationException) Log.Exception(error, this);
        }
        if (this == null || request != latestRequest) return;
        (busy, failed) = (false, message.Length > 0);
        if (failed || status == Loading) status = message;
        Render();
    }

    /// <summary>
    /// Does some work, and does it again if the player's session had expired and could be renewed. If not, the player is asked to sign in.
    /// </summary>
    private async Task DoSignedIn(Func<CancellationToken, Task> work, CancellationToken token)
    {
        try
        {
            await work(token);
        }
        catch (SessionExpiredException)
        {
            var isRenewed = await accounts.RefreshAsync();
            await account.Synchronize();
            if (!isRenewed) throw;
            await work(token);
        }
    }

    private async Task Refresh(CancellationToken token)
    {
        if (!showingTayps)
        {
            board = null;
            await ShareName(token);
            board = await service.BoardAsync(mode, period, subject, token);
            return;
        }
        (state, items, pageShown, selected) = (null, [], 0, -1);
        if (!service.SignedIn) return;
        await ShareName(token);
        state = await service.StateAsync(token);
        playerName = state.display_name;
        if (PlayerName.Current.Length == 0) PlayerName.Current = playerName;
        await LoadList(token);
    }

    /// <summary>Shares the player's name with his account. Once is enough while the panel exists.</summary>
    private async Task ShareName(CancellationToken token)
    {
        if (hasSharedName || !service.SignedIn || PlayerPrefsLeaderboardIdentityStore.ChosenName.Length == 0) return;
        hasSharedName = true;
        await leaderboards.ShareNameAsync(token);
    }

    private void Show(bool tayps)
    {
        showingTayps = tayps;
        Run(Refresh);
    }

    private void OpenAccount()
    {
        Close();
        account.Open();
    }
}
