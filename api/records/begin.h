// Starts a list of records; end.h ends it. Each record is one line: its fields in the order of their keys, with a GAP
// for each key that no field has. Members of a union of records also name the union and their key in it:
//
//   RECORD(PartyMemory, user, 70) F(i64, Id) F(ref<Party>, PartyId) F(i32, Position) F(opt<ref<Memory>>, MemoryId) END
//
// SECRET is a field that is masked wherever a record is printed. describe.cpp reads the lists again, with macros of its
// own, to learn the fields' names and places.

#include "api/records/enumerations.h"
#include "api/records/record.h"

// clang-format off
#ifndef RECORD
#define RECORD(name, ...) struct name { static const records::Type record;
#define F(type, name) type name{};
#define SECRET(type, name) type name{};
#define GAP
#define END };
#endif
