import { useMatch } from "../../router";
import { LOGBOOK_ROOT } from "../../router/paths";

/** The entry that the route has opened. With and without one it is the same route, so that the screen stays. */
export const useSelectedNoteId = (): string | undefined =>
  useMatch({ path: `${LOGBOOK_ROOT}/:id` })?.params.id;
