import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../../components";
import { useDimensions } from "../../../../components/theme";
import { closeList, type GoToListInstance } from "../../../../items/navigation/openList";
import { LIST_INSTANCE_CONFIGURATION, withId } from "../../../../items/navigation/paths";
import { ListTypes } from "../../../../listEngine/constants";
import { getItemIcon } from "../../../../listEngine/itemTypeConfig";
import { createListInstanceHeaderText, getTexts } from "../../../../listEngine/kit/texts";
import { useHistory, useWayBack } from "../../../../router";
import { ListHeader } from "../../../components/header/ListHeader";
import { SublistHeader } from "../../../components/header/SublistHeader";
import { ListMenuBottomSheetContainer } from "../menu/ListMenuBottomSheetContainer";
import { LogMenuBottomSheetContainer } from "../menu/LogMenuBottomSheetContainer";
import type { ListSubmission } from "../submit/useSubmitList";
import type { ListHeaderContainer_listInstance$key } from "./__generated__/ListHeaderContainer_listInstance.graphql";

const fragment = graphql`
  fragment ListHeaderContainer_listInstance on ListInstance {
    id
    instanceTitle
    completionTimestamp
    deadlineTimestamp
    expireTimestamp
    incompleteCount
    lateCount
    onTimeCount
    shouldHideComplete
    versions {
      id
    }
    workflowInstance {
      id
    }
    notes {
      id
      body
      author {
        id
      }
    }
    ruleAction {
      id
      isRequired
    }
    sourceItemResult {
      id
      listInstance {
        id
      }
      itemTemplate {
        type
        text
        localizedTexts(languageCodes: $languageCodes) {
          languageCode
          localizedText
        }
      }
    }
    listTemplate {
      id
      title
      localizedTitles(languageCodes: $languageCodes) {
        languageCode
        localizedText
      }
      listType
    }
  }
`;

interface Props {
  readonly listInstance: ListHeaderContainer_listInstance$key;
  readonly pastDue: boolean;
  readonly viewOnlyMode: boolean;
  readonly itemsCount: number;
  /** Absent where submitted items are in view anyway. */
  readonly sweptItemsCount?: number;
  readonly hideBackButton?: boolean;
  readonly submission: ListSubmission;
  readonly goToListInstance: GoToListInstance;
}

export const ListHeaderContainer = ({
  listInstance: key,
  pastDue,
  viewOnlyMode,
  itemsCount,
  sweptItemsCount,
  hideBackButton = false,
  submission,
  goToListInstance,
}: Props) => {
  const list = useFragment(fragment, key);
  const history = useHistory();
  const { isMobile } = useDimensions();
  const { showPortal } = usePromisePortal();
  const { ifAuthedPersonDo } = useAuth();
  const { listTemplate, sourceItemResult: source } = list;
  const template = getTexts(listTemplate?.title, listTemplate?.localizedTitles);
  const item = getTexts(source?.itemTemplate?.text, source?.itemTemplate?.localizedTexts);

  const header = {
    listInstance: list,
    completionMode: Boolean(list.completionTimestamp),
    isPastDue: pastDue,
    itemsCount,
    sweptItemsCount,
    goToAttempt: (id: string) => goToListInstance(id),
  };
  const sourceListId = source?.listInstance?.id;
  const leave = () =>
    source && sourceListId
      ? goToListInstance(sourceListId, { sourceItemResultId: source.id })
      : closeList(history);
  useWayBack(leave);
  if (source && sourceListId) {
    return (
      <SublistHeader
        {...header}
        icon={getItemIcon(source.itemTemplate?.type)}
        text={item.primary}
        altText={item.secondary}
        correctiveActionIsRequired={list.ruleAction?.isRequired}
        isMobile={isMobile}
        backToSource={leave}
      />
    );
  }

  const title = createListInstanceHeaderText(list.instanceTitle, template.primary, listTemplate?.listType);
  const showProcessMenu = () =>
    ifAuthedPersonDo(() =>
      showPortal(LogMenuBottomSheetContainer, {
        listInstanceId: list.id,
        listTitle: title,
        goToListInstance,
      }),
    );
  const showListMenu = () =>
    showPortal(ListMenuBottomSheetContainer, {
      listInstanceId: list.id,
      listTemplateId: listTemplate?.id ?? "",
      listTitle: title,
      note: list.notes?.at(-1),
      isChecklist: Boolean(list.shouldHideComplete),
      submission,
      editList: () =>
        history.push(`${withId(LIST_INSTANCE_CONFIGURATION, list.id)}${history.location.search}`),
      goToListInstance,
    });
  const onShowMenu = listTemplate?.listType === ListTypes.Log ? showProcessMenu : showListMenu;
  return (
    <ListHeader
      {...header}
      title={title}
      altTitle={template.secondary}
      onClearSelectedListInstance={isMobile && !hideBackButton ? leave : undefined}
      onShowMenu={viewOnlyMode ? undefined : onShowMenu}
    />
  );
};
