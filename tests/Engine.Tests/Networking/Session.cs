using System.Numerics;
using Engine.Networking;

namespace Engine.Tests.Networking;

/// <summary>One side of a session in which every player has a figurine. Both sides run in this process.</summary>
internal sealed class Session : NetworkManager
{
    public const byte Doll = 1, Statue = 2;

    public static readonly Template Body = new("figurine", static _ => { });

    public List<string> Diary { get; } = [];

    /// <summary>Objects that existed on this side before the session, by name.</summary>
    public Dictionary<string, SceneObject> Standing { get; } = [];

    /// <summary>Scene that new players are shown. Without one, they are shown all.</summary>
    public Scene? Shown { get; set; }

    protected internal override bool AllowsRoaming => true;

    public static (Session Host, Session Guest) Open()
    {
        var host = Make("host");
        host.Port = FreePort.Next();
        host.StartHost();
        var guest = Join(host);
        return (host, guest);
    }

    public static Session Join(Session host, ushort? door = null)
    {
        var guest = Make("guest");
        guest.Port = door ?? host.Port;
        guest.StartClient();
        return guest;
    }

    public static void Until(Func<bool> done)
    {
        for (var i = 0; i < 20_000 && !done(); i++)
        {
            Game.Step();
            Thread.Sleep(1);
        }
        Assert.True(done());
    }

    /// <summary>Gives messages time to arrive if nothing else shows that they have.</summary>
    public static void Wait()
    {
        for (var i = 0; i < 60; i++)
        {
            Game.Step();
            Thread.Sleep(1);
        }
    }

    public Figurine[] Likenesses() => [.. Find.All<Figurine>().Where(one => one.Identity.Session == this)];

    protected internal override Scene? SceneFor(Connection connection) => Shown;

    protected internal override SceneObject? FindPreplaced(string name) => Standing.GetValueOrDefault(name);

    protected override void OnPlayerRequested(Connection connection)
    {
        var made = Body.Spawn(new Vector3(connection.Id, 0, 0), Quaternion.Identity);
        made.Name = $"figurine {connection.Id}";
        made.Add<Figurine>().Set(3, 9);
        Server!.Spawn(made, Doll, connection);
    }

    protected override void OnServerDisconnected(Connection connection) => Diary.Add($"left {connection.Id}");

    protected override void OnClientDisconnected() => Diary.Add("over");

    private static Session Make(string name)
    {
        var made = new SceneObject(name).Add<Session>();
        made.Templates[Doll] = new(Body, static made =>
        {
            if (made.Get<Figurine>() is null) made.Add<Figurine>();
            made.Add<NetworkTransform>();
        });
        made.Templates[Statue] = new(null, static made => made.Add<Figurine>());
        return made;
    }
}
