import { useMatch } from "../../router";
import { LOGBOOK_ROOT } from "../../router/paths";

/** The id of the open entry. One route matches with and without an entry, so that the screen isn't mounted anew. */
export const useSelectedNoteId = (): string | undefined =>
  useMatch({ path: `${LOGBOOK_ROOT}/:id` })?.params.id;
