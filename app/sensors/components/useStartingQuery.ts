import { useEffect, useState } from "react";
import { useHistory, useLocation } from "../../router";
import { readQuery } from "../paths";

/** The query of the address with which the screen was opened. If it names a `page`, that is opened at once. */
export const useStartingQuery = (): ReturnType<typeof readQuery> => {
  const history = useHistory();
  const { search } = useLocation();
  const [query] = useState(() => readQuery(search));
  const { page } = query;
  useEffect(() => {
    if (typeof page === "string") history.push(page);
  }, [history, page]);
  return query;
};
