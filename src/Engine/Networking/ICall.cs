namespace Engine.Networking;

internal interface ICall
{
    CallWay Way { get; }

    void Read(WireReader from);
}
