using System.Diagnostics;
using System.Runtime.InteropServices;
using Application.Match.Worker;
using Engine;
using Engine.Networking;

namespace Orvane;

/// <summary>
/// Starts this program again as servers for a broker. Each writes its log to a file in the data folder that is named after its place
/// among them.
/// </summary>
internal sealed class WorkerProcesses(BrokerOptions broker) : IWorkerProcesses
{
    public IWorkerProcess Start(WorkerOptions worker)
    {
        var program = Environment.ProcessPath!;
        // Under dotnet, the first argument is the program's own file.
        string[] itself = Path.GetFileNameWithoutExtension(program) == "dotnet" ? [Platform.Current.Arguments[0]] : [];
        var log = Path.Combine(Platform.Current.DataFolder, $"worker_{worker.GamePort - broker.GameBasePort}.log");
        return new Worker(Process.Start(program, [.. itself, .. worker.ToArguments(), MatchProcess.LogFile, log]));
    }

    public bool AreFree(int gamePort, int discoveryPort) => Ports.IsFree(gamePort) && Ports.IsFree(discoveryPort);

    private sealed class Worker(Process process) : IWorkerProcess
    {
        private const int TerminationSignal = 15;

        private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5), TimeToEnd = TimeSpan.FromSeconds(2);

        public bool HasExited => process.HasExited;

        public void Terminate()
        {
            // A server that ends by itself tells its players why the match is over. Otherwise they would wait for it.
            if (!OperatingSystem.IsWindows() && SendSignal(process.Id, TerminationSignal) == 0 && process.WaitForExit(TimeToEnd)) return;
            process.Kill();
            process.WaitForExit(Patience);
        }

        public void Dispose() => process.Dispose();

        [DllImport("libc", EntryPoint = "kill")]
        private static extern int SendSignal(int process, int signal);
    }
}
