// Names for the rows of often used tables, whose types have only numbers.
global using Account = Data.DATA14;
global using ClueRow = Data.DATA1;
global using Contact = Data.DATA37;
global using Letter = Data.DATA15;
global using PageRow = Data.DATA2;
global using PhoneLine = Data.DATA38;
global using TargetRow = Data.DATA33;
global using TrackedRow = Data.DATA36;
