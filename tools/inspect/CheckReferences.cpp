/*
 * Verifies the references between tables, and blames a broken one on the row and field that hold
 * it.
 */
#include "inspect/ContentCheck.h"
#include "inspect/References.h"

namespace inspect {

void CheckReferences(const Sheets& sheets) {
    for (const Reference& reference : AllReferences(sheets)) {
        if (const Result<> found = Verify(sheets, reference); !found)
            reference.from.Complain(reference.field->name, found.Reason());
    }
}

} // namespace inspect
