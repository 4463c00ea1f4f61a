import { useCallback } from "react";
import { withId } from "../../../items/navigation/paths";
import { useHistory } from "../../../router";

/** Opens the earlier answers to an item, beside the column with this path. */
export const useOpenPropertyHistory = (column: string) => {
  const history = useHistory();
  return useCallback((id: string) => history.push(withId(`${column}/items`, id)), [history, column]);
};
