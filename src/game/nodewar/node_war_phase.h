#pragma once

/// How far a walk on the Far Flats has come. Rows of the spawn table name the phase from which on they hold.
enum class eNodeWarPhase { None, FindSoul, FindPortal, Sacrifice, Success };
