import { toGlobalId } from "../../core/globalId";

export interface RequestLocation {
  readonly id: string;
  readonly name?: string | null;
}

/** Why the server refuses time off at a location. It may have other reasons too. */
export const TIME_OFF_REFUSALS = {
  ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED: "ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED",
  ERROR_INSUFFICIENT_ADVANCE_NOTICE: "ERROR_INSUFFICIENT_ADVANCE_NOTICE",
  ERROR_TIMEOFF_BLOCKED_DATE: "ERROR_TIMEOFF_BLOCKED_DATE",
  ERROR_TIMEOFF_NOT_ALLOWED: "ERROR_TIMEOFF_NOT_ALLOWED",
} as const;

export interface LocationStatus {
  readonly location: RequestLocation;
  /** Null where the server has nothing against it. */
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

/** What the server says in words, without what it adds for the application. */
export const removeErrorMap = (message: string): string => message.split(MARKER)[0]!;

/** How the request stands at each location that was offered. None where the refusal names no location. */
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

/** As the server takes them: the present location alone while nobody knows where else the person works. */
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
  /** Of the request. */
  readonly locations: readonly RequestLocation[] | null | undefined;
  readonly userSchedulingLocations: readonly RequestLocation[];
}

/** Where the request can be made, changed or withdrawn. */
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
