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

/** Null when they could not be read. */
export async function readManageableIds(): Promise<readonly string[] | null> {
  try {
    return await readTemplateIds({ isManageable: true });
  } catch (error) {
    logLists.error("MANAGEABLE_LISTS_FAILED", error);
    return null;
  }
}

/** Without an answer the ids stay as they are. */
function* hydrateUserManageableListTemplates(): SagaGenerator<void> {
  if (!(yield* select(selectAuthedPersonId))) return;
  const ids = yield* call(readManageableIds);
  if (ids) yield* put(setAuthedUserManageableListTemplateIds(ids));
}

/** Whoever comes or goes ends the reading for the one before. A list that somebody has just made is theirs to manage. */
function* manageSaga(): SagaGenerator<never> {
  for (;;) {
    const reading = yield* fork(hydrateUserManageableListTemplates);
    yield* take([userLoginDone.type, userLogoutDone.type, refreshListInstancesDisplay.type]);
    yield* cancel(reading);
  }
}

export function* rootListsSaga(): SagaGenerator<void> {
  // What the background worked out before the slice was there is lost.
  yield* put(refreshListInstancesDisplay());
  yield* manageSaga();
}
