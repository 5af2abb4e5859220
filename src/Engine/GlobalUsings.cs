global using System.Numerics;
global using Dravo.Engine.Reading;
