/*
 * Lists the names of a request's locations in one row of details, or draws nothing if there are
 * none.
 */
import { getDelimitedList } from "../../core/text/text";
import { t } from "../../core/translator";
import type { RequestLocation } from "../timeOff/locations";
import { DetailsRow } from "./DetailsRow";

interface Props {
  readonly locations: readonly RequestLocation[] | null | undefined;
}

/** The locations that a request is for. */
export const RequestLocations = ({ locations }: Props) => {
  // Locations without a name are dropped first, so the label counts names: two locations of which
  // one is unnamed give "Location".
  const names = (locations ?? []).flatMap(({ name }) => name ?? []);
  if (names.length === 0) return null;
  return (
    <DetailsRow label={names.length === 1 ? t("Location") : t("Locations")} value={getDelimitedList(names)} />
  );
};
