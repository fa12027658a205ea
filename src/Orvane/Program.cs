using Engine;
using Engine.Desktop;
using Harness.Battlefield;
using Harness.Gallery;
using Orvane;
using Roguelike.Casting;

Moments.Open(LandTour.Begin() ?? (GalleryScene.IsAsked ? GalleryScene.Name : ValleyScene.Name));

if (!Platform.Current.HasGraphics) return Undrawn.Run();

using var window = DesktopWindow.Open("Orvane", 1280, 720);
using SoundDevice sound = new();
using DeviceInput input = new(window);
return window.Run();
