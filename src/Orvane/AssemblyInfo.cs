using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Orvane.Tests")]
