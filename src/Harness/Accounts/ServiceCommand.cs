using System.Net;
using System.Text.Json;
using Application;
using Battlefield.Accounts;
using Varrow.Accounts;

namespace Harness.Accounts;

/// <summary>Runs the stand-in for the online service until it is stopped, and prints how a game can use it.</summary>
public static class ServiceCommand
{
    private const int UsualPort = 54321;

    /// <param name="arguments">A port and a file to keep the data in. Both are optional, in any order.</param>
    public static int Run(string[] arguments)
    {
        if (Array.Exists(arguments, static word => word.StartsWith('-')))
        {
            Console.WriteLine("Usage: ./play service [PORT] [FILE THAT KEEPS THE DATA]");
            return arguments is ["-h" or "--help"] ? 0 : 1;
        }
        var port = arguments.Select(static word => int.TryParse(word, out var number) ? number : 0)
            .FirstOrDefault(static number => number > 0, UsualPort);
        StandInService service;
        try
        {
            service = new(port, arguments.FirstOrDefault(static word => !int.TryParse(word, out _)));
        }
        catch (Exception error) when (error is HttpListenerException or ArgumentException)
        {
            Console.Error.WriteLine($"Port {port} can't be used: {error.Message}");
            return 1;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The file can't be used: {error.Message}");
            return 1;
        }
        Console.WriteLine("The stand-in for the online service runs until you press Ctrl+C. To play with it, run this in another window:");
        Console.WriteLine($"{SupabaseConfig.UrlVariable}={service.Url} {SupabaseConfig.KeyVariable}={StandInService.Key} ./play varrow");
        Console.WriteLine("For duels to count, host them on a server that the service trusts:");
        Console.WriteLine(
            $"{SupabaseConfig.UrlVariable}={service.Url} {SupabaseConfig.KeyVariable}={StandInService.Key} "
            + $"{RankedMatchReporter.KeyVariable}={StandInService.ServerKey} ./play -batchmode -nographics -port {DefaultPorts.Game}");
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }
}
