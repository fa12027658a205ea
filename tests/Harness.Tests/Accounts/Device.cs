using Application.Accounts;
using Application.Commands;
using Battlefield.Accounts;
using Battlefield.Economy;
using Engine;
using Harness.Accounts;
using Varrow.Accounts;

namespace Harness.Tests.Accounts;

/// <summary>A player's machine with its own data. <see cref="Start"/> acts as if the program had been started there.</summary>
internal sealed class Device : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName, before = Preferences.File;

    private readonly StandInService service;

    public Device(StandInService service)
    {
        this.service = service;
        Start();
    }

    public AccountRuntimeBootstrap Account { get; private set; } = null!;

    public PlayerRecord Progress { get; private set; } = null!;

    public void Start()
    {
        Stop();
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, service.Url);
        Platform.Current.SetVariable(SupabaseConfig.KeyVariable, StandInService.Key);
        Preferences.File = Path.Combine(folder, "preferences.json");
        Progress = PlayerRecord.Instance;
        Account = AccountRuntimeBootstrap.GetOrCreate()!;
        Game.Step();
        Game.StepUntil(() => Account.Ready);
    }

    public CommandResult Do<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        CommandResult result = default;
        Game.StepUntil(async () => result = await Account.Commands.DispatchAsync(command));
        return result;
    }

    /// <summary>Runs frames until a condition is met.</summary>
    public static void Await(Func<bool> isSo) => Game.StepUntil(async () =>
    {
        while (!isSo()) await Task.Delay(20);
    });

    public AccountSessionReadModel Read()
    {
        AccountSessionReadModel model = null!;
        Game.StepUntil(async () => model = await Account.Queries.QueryAsync(new GetAccountSessionQuery()));
        return model;
    }

    public void Dispose()
    {
        Stop();
        Preferences.File = before;
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, null);
        Directory.Delete(folder, recursive: true);
    }

    private static void Stop()
    {
        foreach (var services in Find.All<AccountRuntimeBootstrap>()) services.Owner.DestroyNow();
        foreach (var progress in Find.All<PlayerRecord>()) progress.Owner.DestroyNow();
    }
}
