import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { toGlobalId } from "../../../core/globalId";
import { nowInSeconds, ONE_MINUTE_IN_SECONDS } from "../../../core/time";
import { dbManager } from "../../../database";
import { parseEitherId } from "../../../graphql/execution/ids";
import { oneOf, raw, sql } from "../../../graphql/execution/sql";
import { isForPerson, isListThere, isOfType } from "../../../graphql/fields/listInstancesFilter";
import { isForRole } from "../../../graphql/fields/permissions";
import { setDisplayListInstance } from "../../../items/state/lists";
import { selectIsPersonalOrEmployeeDevice } from "../../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { updateListsSetting } from "../../../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { playDisplaySound, playPastDueSound } from "./alertSounds";

interface DisplayedList {
  readonly id: string;
  /** Unix seconds. */
  readonly deadline: number | null;
  /** Whether the device alerts to it: 1 or 0. */
  readonly isCalledFor: number;
}

/** The settings store ids between quotes. */
const quoted = ({ id }: DisplayedList): string => `'${id}'`;

const LIST = raw("list");

async function readDisplayedLists(
  personId: string | null,
  isShared: boolean,
  displayBeforeTimestamp: number | null,
): Promise<readonly DisplayedList[]> {
  // People come to a shared device when it calls. Until then, nobody is signed in there.
  const isCalledFor = oneOf(
    isForPerson(LIST, {}, parseEitherId(personId)),
    isShared && isForRole(sql`list.listId`),
  );
  const { text, values } =
    sql`SELECT list.id, list.deadline, ${isCalledFor} AS isCalledFor FROM ListInstance list
    WHERE list.listId IN (SELECT template.id FROM ListTemplate template WHERE ${isOfType(raw("template"), null)})
      AND ${isListThere(LIST, { displayBeforeTimestamp })}`;
  return dbManager.runReadQuery<DisplayedList>(text, values);
}

/** Stores which lists there are to be done, whoever may see them, and gives those to which the device alerts. */
function* storeListInstanceIds(): SagaGenerator<readonly DisplayedList[]> {
  const { displayBeforeTimestamp, shouldShowTasksListsEarly } = yield* select(selectDeviceListsSettings);
  const personId = yield* select(selectAuthedPersonId);
  const isShared = !(yield* select(selectIsPersonalOrEmployeeDevice));
  const early = shouldShowTasksListsEarly ? displayBeforeTimestamp : null;
  const lists = yield* call(readDisplayedLists, personId ?? null, isShared, early);
  yield* put(setDisplayListInstance(lists.map(({ id }) => toGlobalId("ListInstance", id))));
  return lists.filter(({ isCalledFor }) => isCalledFor === 1);
}

/** Alerts to lists that have appeared since the last alert. With `forceAll` all of them count as new. */
function* tasksDisplayAlert(lists: readonly DisplayedList[], forceAll = false): SagaGenerator<void> {
  const settings = yield* select(selectDeviceListsSettings);
  if (!settings.tasksDisplayAlert) return;
  const known = new Set(settings.tasksDisplayAlertListInstances);
  const isNew = forceAll ? lists.length > 0 : lists.some((list) => !known.has(quoted(list)));
  if (!isNew) return;
  // Stored before the sound plays, so that no other alert sounds for the same lists.
  const told = new Set([...known, ...lists.map(quoted)]);
  yield* put(updateListsSetting("tasksDisplayAlertListInstances", [...told]));
  yield* playDisplaySound(settings);
}

/** Alerts to lists whose deadline is near, as set on the device. */
function* tasksDueAlert(lists: readonly DisplayedList[], now: number): SagaGenerator<void> {
  const settings = yield* select(selectDeviceListsSettings);
  if (!settings.tasksDueAlert) return;
  const told = settings.tasksDueAlertListInstances;
  const end = now + settings.tasksDueAlertWindow * ONE_MINUTE_IN_SECONDS;
  // A deadline that was moved after its alert gets another one.
  const later = lists.filter(({ deadline }) => deadline !== null && deadline > end).map(quoted);
  const known = told.filter((id) => !later.includes(id));
  const due = lists.filter(
    (list) =>
      list.deadline !== null && list.deadline >= now && list.deadline <= end && !known.includes(quoted(list)),
  );
  if (due.length > 0 || known.length < told.length)
    yield* put(updateListsSetting("tasksDueAlertListInstances", [...known, ...due.map(quoted)]));
  if (due.length === 0) return;
  yield* playPastDueSound(settings);
}

export function* setListDisplay(forceAll = false): SagaGenerator<void> {
  yield* tasksDisplayAlert(yield* storeListInstanceIds(), forceAll);
}

/** Runs again and again while the application does. */
export function* updateDisplayedLists(): SagaGenerator<void> {
  const lists = yield* storeListInstanceIds();
  yield* tasksDueAlert(lists, nowInSeconds());
  yield* tasksDisplayAlert(lists);
}
