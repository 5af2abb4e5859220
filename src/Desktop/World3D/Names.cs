// Both the engine and the graphics library have these names; here the engine's are meant.
global using Model = Dravo.Engine.Model;
global using Texture = Dravo.Engine.Drawing.Texture;
