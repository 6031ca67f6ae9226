#ifndef READ_AGAIN
#undef RECORD
#undef F
#undef SECRET
#undef GAP
#undef END
#endif
