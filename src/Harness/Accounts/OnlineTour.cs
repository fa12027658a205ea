using Battlefield.Campaign;
using Engine.Canvas;
using Engine.Input;
using Harness.Roguelike;
using Varrow.Accounts;

namespace Harness.Accounts;

/// <summary>
/// Photographs every panel that needs the online service: signed out, busy, signed in and failing, on a wide and on a tall screen, in
/// every language. The service is a <see cref="StandInService"/>. ONLINE starts the tour, for both games or for the one that it names.
/// </summary>
public sealed partial class OnlineTour : Component
{
    /// <summary>Seconds to wait for a button that isn't there yet.</summary>
    private const float LongestWait = 10;

    private static readonly (int Wide, int High)[] ScreenSizes = [(1280, 720), (720, 1280)];

    private static StandInService service = null!;

    private TaskCompletionSource<ServiceAnswer?>? heldRequests;
    private string prefix = "";
    private Routine? tour;

    /// <summary>Starts the tour if ONLINE is set. Must be called before the first scene looks for the service.</summary>
    public static void TryLaunch()
    {
        if (!Switches.Online.IsSet) return;
        TemporarySave.Use(copied: false);
        service = new();
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, service.Url);
        Platform.Current.SetVariable(SupabaseConfig.KeyVariable, StandInService.Key);
        Game.Lasting.Add("Online tour").Add<OnlineTour>();
    }

    protected override void OnStart() => tour = Run(Tour());

    protected override void OnUpdate()
    {
        if (tour is { Failure: not null }) Game.Quit(1);
    }

    protected override void OnDestroy() => service.Dispose();

    private IEnumerator<Wait> Tour()
    {
        foreach (var (width, height) in ScreenSizes)
            foreach (var language in UiLanguages.All)
            {
                UiLocalization.Select(language);
                Screen.Resize(width, height);
                prefix = $"{(width > height ? "wide" : "tall")}-{language.Code()}-";
                if (!Switches.Online.Is("roguelike")) yield return Wait.For(Campaign());
                if (!Switches.Online.Is("varrow")) yield return Wait.For(Roguelike());
            }
        Log.Info("[OnlineTour] run finished");
        Game.Quit();
    }

    private IEnumerator<Wait> Campaign()
    {
        Game.Load(CampaignScenes.MainMenu);
        yield return Wait.RealSeconds(1);
        yield return Wait.For(Shot("menu"));
        yield return Press("LEADERBOARD");
        yield return Wait.For(Shot("leaderboard-empty"));
        service.Populate();
        Game.Load(CampaignScenes.Map);
        yield return Wait.RealSeconds(1);
        yield return Wait.For(Shot("map"));
        yield return Press("SIGN IN");
        yield return Wait.For(Shot("account-signed-out"));
        yield return Wait.For(Type("Email", StandInService.SampleMail));
        yield return Wait.For(Type("Password", "wrong one"));
        Hold();
        yield return Press("Sign in");
        yield return Wait.For(Shot("account-working"));
        ReleaseRequests();
        yield return Wait.For(Shot("account-failing"));
        yield return Press("Close");
        yield return Wait.RealSeconds(.2f);
        yield return Press("RANKING");
        yield return Wait.For(Shot("ranked-signed-out"));
        yield return Press("Tayps", first: true);
        yield return Wait.For(Shot("clans-signed-out"));
        yield return Press("Close");
        yield return Wait.RealSeconds(.2f);

        yield return Press("SIGN IN");
        yield return Wait.RealSeconds(.2f);
        yield return Wait.For(Type("Email", StandInService.SampleMail));
        yield return Wait.For(Type("Password", StandInService.SamplePassword));
        yield return Press("Sign in");
        yield return Wait.For(Shot("account-signed-in"));
        yield return Press("Close");
        yield return Wait.RealSeconds(.5f);
        yield return Press("RANKING");
        yield return Wait.RealSeconds(.5f);
        yield return Press("Rankings");
        yield return Wait.For(Shot("ranked"));
        Hold();
        yield return Press("PvP");
        yield return Wait.For(Shot("ranked-working"));
        heldRequests!.SetResult(ServiceAnswer.Refused(500, "The mountains are out of reach today."));
        yield return Wait.For(Shot("ranked-failing"));
        service.Fault = null;
        yield return Press("PvE");
        yield return Wait.RealSeconds(.3f);
        yield return Press("Tayps", first: true);
        yield return Wait.For(Shot("clans"));
        Hold();
        yield return Press("Players");
        yield return Wait.For(Shot("clans-working"));
        ReleaseRequests();
        yield return Wait.RealSeconds(.3f);
        yield return Wait.For(Type("Tayp name", "Keepers of the Pass"));
        yield return Press("Create");
        yield return Wait.RealSeconds(.5f);
        yield return Press("Members");
        yield return Wait.For(Shot("clans-owner"));
        yield return Press("Close");
        yield return Wait.RealSeconds(.2f);
        Game.Load(CampaignScenes.MainMenu);
        yield return Wait.RealSeconds(1);
        yield return Press("LEADERBOARD");
        yield return Wait.For(Shot("leaderboard"));
        yield return Press("Other board");
        yield return Wait.For(Shot("leaderboard-pvp"));
        yield return Press("Close");
        yield return Wait.RealSeconds(.2f);
        yield return Press("SIGN IN");
        yield return Wait.RealSeconds(.2f);
        yield return Press("Sign out");
        yield return Wait.RealSeconds(.5f);
        service.Forget();
    }

    private IEnumerator<Wait> Roguelike()
    {
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        yield return Wait.RealSeconds(3);
        yield return Wait.For(Shot("title"));
        yield return Press("AccountEntry");
        yield return Wait.For(Shot("dialog-signed-out"));
        yield return Wait.For(Type("Email", "zelim@aul.example"));
        yield return Wait.For(Type("Password", "short"));
        Hold();
        yield return Press("Create account");
        yield return Wait.For(Shot("dialog-working"));
        ReleaseRequests();
        yield return Wait.For(Shot("dialog-failing"));
        yield return Wait.For(Type("Password", StandInService.SamplePassword));
        yield return Press("Create account");
        yield return Wait.For(Shot("dialog-signed-in"));
        yield return Press("Delete account");
        yield return Wait.For(Shot("dialog-confirming"));
        yield return Press("Delete permanently");
        yield return Wait.For(Shot("dialog-deleted"));
    }

    /// <summary>Keeps all requests unanswered until <see cref="ReleaseRequests"/>.</summary>
    private void Hold()
    {
        heldRequests = new();
        service.Fault = _ => heldRequests.Task;
    }

    private void ReleaseRequests()
    {
        service.Fault = null;
        heldRequests!.SetResult(null);
    }

    /// <summary>Presses the button with this name as soon as it can be pressed.</summary>
    /// <param name="first">Whether to press the oldest of several buttons, not the newest.</param>
    private static Wait Press(string name, bool first = false)
    {
        return Wait.For(Polling.Until(TryPress, LongestWait, () => $"There is no button \"{name}\" that can be pressed."));

        bool TryPress()
        {
            var namedButtons = Button.All.Where(button => button.Name == name);
            var button = first ? namedButtons.FirstOrDefault() : namedButtons.LastOrDefault();
            if (button == null || !button.IsUsable) return false;
            button.Click();
            return true;
        }
    }

    /// <summary>Writes into a field as a player would, as soon as it takes text.</summary>
    private static IEnumerator<Wait> Type(string hint, string text)
    {
        yield return Wait.For(Polling.Until(
            () => Newest().OrNull() is { Interactable: true }, LongestWait, () => $"There is no field \"{hint}\" that takes text."));
        var field = Newest()!;
        field.Text = "";
        field.Enter();
        Input.Type(text);
        yield return Wait.Frames(2);

        TextField? Newest() => Find.All<TextField>().LastOrDefault(field => field.Name == hint);
    }

    private IEnumerator<Wait> Shot(string name)
    {
        // An answer is only shown some frames later, and may lead to another request.
        const int idleFrames = 12;
        yield return Wait.RealSeconds(.3f);
        for (var idle = 0; idle < idleFrames; idle++)
        {
            if (service is { IsBusy: true, Fault: null }) idle = 0;
            yield return Wait.Frame;
        }
        yield return Wait.RealSeconds(.4f);
        Screenshot.SaveNext(Path.Combine(Directory.CreateDirectory(Switches.Out.Text).FullName, prefix + name + ".jpg"));
        yield return Wait.Frames(2);
    }
}
