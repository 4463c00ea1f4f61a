import { getConnectionNodes } from "../../../graphql/client/connections";
import type { Connection } from "../../model/records";

interface Shift {
  readonly id: string;
  readonly location?: { readonly id: string } | null;
  readonly person?: { readonly id: string } | null;
}

interface Source<OneShift> {
  readonly scheduleShifts: Connection<OneShift>;
  /** The person who looks at the shift, and the shift's owner and location. */
  readonly personId: string | undefined;
  readonly shiftOwnerId: string | undefined;
  readonly shiftLocationId: string | undefined;
}

type Staffed<OneShift extends Shift> = OneShift & { readonly person: NonNullable<OneShift["person"]> };

/** One shift of each coworker, in the order of the server. */
export const buildCoworkers = <OneShift extends Shift>({
  scheduleShifts,
  personId,
  shiftOwnerId,
  shiftLocationId,
}: Source<OneShift>): readonly Staffed<OneShift>[] => {
  const known = new Set([personId, shiftOwnerId]);
  const coworkers: Staffed<OneShift>[] = [];
  for (const shift of getConnectionNodes(scheduleShifts)) {
    const { person, location } = shift;
    if (!person || known.has(person.id) || location?.id !== shiftLocationId) continue;
    known.add(person.id);
    coworkers.push(shift as Staffed<OneShift>);
  }
  return coworkers;
};
