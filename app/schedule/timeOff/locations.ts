import { toGlobalId } from "../../core/globalId";

export interface RequestLocation {
  readonly id: string;
  readonly name?: string | null;
}

/** Known reasons of the server against time off at a location. There may be others. */
export const TIME_OFF_REFUSALS = {
  ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED: "ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED",
  ERROR_INSUFFICIENT_ADVANCE_NOTICE: "ERROR_INSUFFICIENT_ADVANCE_NOTICE",
  ERROR_TIMEOFF_BLOCKED_DATE: "ERROR_TIMEOFF_BLOCKED_DATE",
  ERROR_TIMEOFF_NOT_ALLOWED: "ERROR_TIMEOFF_NOT_ALLOWED",
} as const;

export interface LocationStatus {
  readonly location: RequestLocation;
  /** Null where the server allows it. */
  readonly errorCodes: readonly string[] | null;
}

const MARKER = " errorMap:";

type ErrorMap = Readonly<Record<string, readonly (string | number)[] | null>>;

const readErrorMap = (text: string): ErrorMap | null => {
  try {
    const map: unknown = JSON.parse(text);
    return typeof map === "object" ? (map as ErrorMap | null) : null;
  } catch {
    return null;
  }
};

/** The words of a refusal, without the data that the server adds for the application. */
export const removeErrorMap = (message: string): string => message.split(MARKER)[0]!;

/** What the server says about each offered location. Empty where the refusal names none. */
export const formatMultiLocationStatuses = (
  message: string,
  locations: readonly RequestLocation[],
): readonly LocationStatus[] => {
  const map = readErrorMap(message.split(MARKER)[1] ?? "");
  if (!map) return [];
  const codesAt = (locationId: string) =>
    Object.entries(map).flatMap(([code, ids]) =>
      (ids ?? []).filter((id) => toGlobalId("Location", String(id)) === locationId).map(() => code),
    );
  return locations.map(({ id, name }) => {
    const errorCodes = codesAt(id);
    return { location: { id, name }, errorCodes: errorCodes.length > 0 ? errorCodes : null };
  });
};

/** The locations in the form for the server. While nobody knows where else the person works, it is the present one. */
export const getChosenPlaces = (
  offered: readonly RequestLocation[],
  locationIds: readonly string[],
  currentLocationId: string,
) =>
  offered.length === 0
    ? { allLocations: false, locationIds: [currentLocationId] }
    : { allLocations: locationIds.length === offered.length, locationIds };

interface Source {
  readonly isDeleteMode: boolean;
  readonly isEditMode: boolean;
  /** The locations of the request. */
  readonly locations: readonly RequestLocation[] | null | undefined;
  readonly userSchedulingLocations: readonly RequestLocation[];
}

/** The locations at which the request can be made, changed or withdrawn. */
export const getSchedulingLocations = ({
  isDeleteMode,
  isEditMode,
  locations,
  userSchedulingLocations,
}: Source): readonly RequestLocation[] => {
  if (isDeleteMode) return locations ?? [];
  if (!isEditMode || !locations) return userSchedulingLocations;
  return [...new Map([...locations, ...userSchedulingLocations].map((each) => [each.id, each])).values()];
};
