import { useEffect, useState } from "react";
import { useHistory, useLocation } from "../../router";
import { readQuery } from "../paths";

/** What the address said when the screen opened. A `page` in it is gone to at once. */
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
