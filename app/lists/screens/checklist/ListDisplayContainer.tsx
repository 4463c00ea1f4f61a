import { memo, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { useSelector } from "react-redux";
import { graphql, useFragment, useRelayEnvironment } from "react-relay";
import { useTranslationListener } from "../../../components";
import { FlowMetrics } from "../../../core/logging";
import { useNumberPad } from "../../../items/components/numberPad/useNumberPad";
import { readItemResults } from "../../../items/components/records/itemResultRecord";
import { openItemAudit, useGoToListInstance } from "../../../items/navigation/openList";
import { inReportsPage } from "../../../items/navigation/reportsPaths";
import { useListMode } from "../../../items/navigation/useListMode";
import { useRestoredAnswers } from "../../../items/saving/unsavedAnswers";
import { useItemValueChange } from "../../../items/saving/useItemValueChange";
import { selectIsSweptToggleOn, selectItemUuid } from "../../../items/state/lists";
import { isReviewMode } from "../../../listEngine/constants";
import { useHistory, useLocation } from "../../../router";
import { lazyScreen } from "../../../router/lazyScreen";
import { parseQuery } from "../../../router/queryString";
import { selectIsTooFarForLists } from "../../../state/settings/selectors";
import type { ListDisplayContainer_flow$key } from "./__generated__/ListDisplayContainer_flow.graphql";
import type { ListDisplayContainer_listInstance$key } from "./__generated__/ListDisplayContainer_listInstance.graphql";
import { ListDisplay, type ListedItem } from "./ListDisplay";

const fragment = graphql`
  fragment ListDisplayContainer_listInstance on ListInstance {
    id
    instanceTitle
    completionTimestamp
    isActive
    wasDeletedByServer
    itemResults {
      id
      isDisplayed
      isSwept
      itemTemplate {
        type
      }
      ...itemResultRecord
    }
    ...ListDisplay_listInstance
    ...ListDisplayContainer_flow
  }
`;

const ProbeMeasurementContainer = lazyScreen(() => import("./probe/ProbeMeasurementContainer"));

const NO_ITEMS: readonly ListedItem[] = [];

interface Props {
  readonly listInstance: ListDisplayContainer_listInstance$key;
  /** The list is not on this device, so it can only be read. */
  readonly isOnServer: boolean;
}

/** An open list, with what people can do in it. Memoised, since it is often read again without a change. */
export const ListDisplayContainer = memo(({ listInstance: key, isOnServer }: Props) => {
  const list = useFragment(fragment, key);
  useTranslationListener();
  const history = useHistory();
  const { pathname, search } = useLocation();
  const { sourceItemResultId, showSweptItems } = parseQuery(search);
  const isReview = isReviewMode(useListMode());
  const isInReports = inReportsPage(pathname);
  const isGone = list.isActive === false || list.wasDeletedByServer === true;
  // The history opens lists anywhere, also late ones that still take answers.
  const isTooFar = useSelector(selectIsTooFarForLists);
  const viewOnlyMode =
    isReview || isInReports || isOnServer || isGone || isTooFar || Boolean(list.completionTimestamp);
  const isSweptToggleOn = useSelector(selectIsSweptToggleOn) && showSweptItems !== true;
  const itemUuid = useSelector(selectItemUuid);

  const goToListInstance = useGoToListInstance();
  const goToItemAudit = useCallback((id: string) => openItemAudit(history, id), [history]);
  const onItemValueChange = useItemValueChange({ listInstanceId: list.id, goToListInstance });

  // Answers are read when they are needed: following them all would draw the whole list anew with each one.
  const environment = useRelayEnvironment();
  const itemResults = list.itemResults ?? NO_ITEMS;
  const items = useMemo(() => itemResults.filter((item) => item != null), [itemResults]);
  const isMeasuring = !isTooFar && items.some(({ id }) => id === itemUuid);
  // After a measurement the list opens at the measured item, which may call for a corrective action.
  const [measuredItemId, setMeasuredItemId] = useState<string | null>(null);
  if (isMeasuring && itemUuid !== measuredItemId) setMeasuredItemId(itemUuid);
  const latest = useRef(items);
  useEffect(() => {
    latest.current = items;
  });
  const getItemResults = useCallback(() => readItemResults(environment, latest.current), [environment]);
  const openNumberPad = useNumberPad({ listInstanceId: list.id, getItemResults, goToListInstance });

  useRestoredAnswers();
  useEffect(() => {
    const end = () =>
      FlowMetrics.end(
        "open_list",
        { listId: list.id },
        { beforeEventPush: (record) => ({ ...record, itemCount: latest.current.length }) },
      );
    end();
    return end;
  }, [list.id]);

  if (isMeasuring)
    return (
      <ProbeMeasurementContainer
        items={items}
        listInstanceId={list.id}
        instanceTitle={list.instanceTitle}
        completionTimestamp={list.completionTimestamp}
        viewOnlyMode={viewOnlyMode}
        onUserPressedNumberPadButton={openNumberPad}
        goToListInstance={goToListInstance}
      />
    );
  return (
    <>
      <SweepFlow listInstance={list} />
      <ListDisplay
        listInstance={list}
        itemResults={itemResults}
        viewOnlyMode={viewOnlyMode}
        isGone={isGone && !isReview && !isInReports}
        isSweptToggleOn={isSweptToggleOn}
        isSweptItemsCountHidden={isReview || isInReports || !isSweptToggleOn}
        initialItemId={
          measuredItemId ?? (typeof sourceItemResultId === "string" ? sourceItemResultId : undefined)
        }
        getItemResults={getItemResults}
        onItemValueChange={onItemValueChange}
        openNumberPad={openNumberPad}
        goToListInstance={goToListInstance}
        goToItemAudit={goToItemAudit}
      />
    </>
  );
});

const flowFragment = graphql`
  fragment ListDisplayContainer_flow on ListInstance {
    unsweptCount
  }
`;

/** Logs how long a submission took to show. A component of its own, since its count changes with every answer. */
const SweepFlow = ({ listInstance }: { readonly listInstance: ListDisplayContainer_flow$key }) => {
  const { unsweptCount } = useFragment(flowFragment, listInstance);
  useEffect(() => FlowMetrics.end("sweep_items", { unsweptCount }), [unsweptCount]);
  return null;
};
