import { useState } from "react";
import type { Query } from "./useQuery";

/**
 * The query's last answer, kept while the query runs for other variables or another person: people may be in the middle
 * of entering something into what shows it.
 */
export const useLatestAnswer = <Data>({ data, error }: Pick<Query<Data>, "data" | "error">): Data | null => {
  const [latest, setLatest] = useState(data);
  if (data && data !== latest) setLatest(data);
  return data ?? (error ? null : latest);
};
