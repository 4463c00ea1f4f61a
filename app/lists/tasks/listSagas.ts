import { graphql } from "relay-runtime";
import { call, cancel, fork, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { logLists } from "../../core/logging";
import { getCurrentModeInput } from "../../graphql/client/currentMode";
import { executeGraphQL } from "../../graphql/execution/executeGraphQL";
import { refreshListInstancesDisplay, setAuthedUserManageableListTemplateIds } from "../../items/state/lists";
import { selectAuthedPersonId, userLoginDone, userLogoutDone } from "../../state/auth/personAuth";
import type { listSagasManageQuery } from "./__generated__/listSagasManageQuery.graphql";

const authedUserManageableListTemplatesQuery = graphql`
  query listSagasManageQuery($filter: ListTemplatesFilter, $mode: ModeInput!) {
    listTemplates(mode: $mode, filter: $filter) {
      id
    }
  }
`;

/** The templates that the signed-in person may manage, or make a list from at any time. */
export async function readTemplateIds(
  filter: { readonly isManageable: true } | { readonly allowsForOnTheFlyListInstances: true },
): Promise<readonly string[]> {
  const { data, errors } = await executeGraphQL<listSagasManageQuery>(
    authedUserManageableListTemplatesQuery,
    { mode: getCurrentModeInput(), filter },
  );
  if (!data?.listTemplates) throw new Error(errors?.[0]?.message ?? "The templates could not be read");
  return data.listTemplates.flatMap((template) => template?.id ?? []);
}

/** The ids of the templates that the person may manage, or null when they could not be read. */
export async function readManageableIds(): Promise<readonly string[] | null> {
  try {
    return await readTemplateIds({ isManageable: true });
  } catch (error) {
    logLists.error("MANAGEABLE_LISTS_FAILED", error);
    return null;
  }
}

/** Keeps the earlier ids when reading them fails. */
function* hydrateUserManageableListTemplates(): SagaGenerator<void> {
  if (!(yield* select(selectAuthedPersonId))) return;
  const ids = yield* call(readManageableIds);
  if (ids) yield* put(setAuthedUserManageableListTemplateIds(ids));
}

/**
 * Reads the ids again when somebody signs in or out, which ends a running read for the person before, and when lists
 * have changed: people manage the lists that they have made.
 */
function* manageSaga(): SagaGenerator<never> {
  for (;;) {
    const reading = yield* fork(hydrateUserManageableListTemplates);
    yield* take([userLoginDone.type, userLogoutDone.type, refreshListInstancesDisplay.type]);
    yield* cancel(reading);
  }
}

export function* rootListsSaga(): SagaGenerator<void> {
  // The background may have stored the displayed lists before this slice existed, and they were lost.
  yield* put(refreshListInstancesDisplay());
  yield* manageSaga();
}
