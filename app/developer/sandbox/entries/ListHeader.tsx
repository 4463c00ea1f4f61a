/*
 * Previews two headers, one for a whole list and one for a sublist, against a made-up list
 * instance. createList turns a few control values into an instance whose deadline, completion time
 * and counts agree with each other, and both components build it anew on every render. The
 * completion flag also goes to each header as a prop of its own, taken from the same control as
 * the instance.
 */
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../../core/time";
import { getItemIcon } from "../../../listEngine/itemTypeConfig";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { createListInstanceHeaderText } from "../../../listEngine/kit/texts";
import { ListHeader } from "../../../lists/components/header/ListHeader";
import { SublistHeader } from "../../../lists/components/header/SublistHeader";
import { useBoolean, useNumber, useSelect, useText } from "../declarations";
import type { SandboxEntry } from "../types";

const noop = () => {};

/**
 * The control values that shape the made-up instance. With attempts at 0 the list has no versions.
 */
interface Sample {
  readonly isComplete: boolean;
  readonly isPastDue: boolean;
  readonly itemsCount: number;
  readonly attempts: number;
}

/** A list with all of its items done, or none. The last attempt is shown. */
const createList = ({ isComplete, isPastDue, itemsCount, attempts }: Sample) => {
  // Read once, so that the deadline and the completion time are measured from the same moment. A
  // list that is both past due and complete was thus finished exactly one hour after its deadline.
  const now = nowInSeconds();
  // The numbering starts at 1: for 2 attempts the ids are Attempt 1 and Attempt 2, and the
  // instance takes the last one as its own id. For 0 attempts at(-1) finds nothing and the id
  // falls back to an empty string.
  const versions = Array.from({ length: attempts }, (_, index) => ({ id: `Attempt ${index + 1}` }));
  // Just one of lateCount and onTimeCount is present. Five items done past due give
  // incompleteCount 0 and lateCount 5; five open items before the deadline give incompleteCount 5
  // and onTimeCount 0.
  return {
    id: versions.at(-1)?.id ?? "",
    versions,
    deadlineTimestamp: isPastDue ? now - ONE_HOUR_IN_SECONDS : now + ONE_HOUR_IN_SECONDS,
    completionTimestamp: isComplete ? now : null,
    incompleteCount: isComplete ? 0 : itemsCount,
    [isPastDue ? "lateCount" : "onTimeCount"]: isComplete ? itemsCount : 0,
  };
};

/**
 * Read-only and mobile are not passed as flags: they decide whether the header gets a callback or
 * undefined. The past-due control sets both the deadline of the instance and the isPastDue prop.
 */
const ListHeaderSandbox = () => {
  const isComplete = useBoolean("Is complete", false);
  const isPastDue = useBoolean("Is past due?", false);
  const itemsCount = useNumber("Number of items?", 5);
  const attempts = useNumber("Number of attempts?", 0);
  const templateTitle = useText("Template title", "My list template");
  const instanceTitle = useText("Instance title", "My list instance");
  const altTitle = useText("Alternate title", "");
  const isReadOnly = useBoolean("Is read-only?", false);
  const sweptItemsCount = useNumber("Swept items", 5);
  const isMobile = useBoolean("Is mobile?", true);
  return (
    <ListHeader
      listInstance={createList({ isComplete, isPastDue, itemsCount, attempts })}
      title={createListInstanceHeaderText(instanceTitle, templateTitle)}
      altTitle={altTitle}
      completionMode={isComplete}
      isPastDue={isPastDue}
      itemsCount={itemsCount}
      sweptItemsCount={sweptItemsCount}
      goToAttempt={noop}
      // On tablets there is no way back, since all lists are beside the open one.
      onClearSelectedListInstance={isMobile ? noop : undefined}
      onShowMenu={isReadOnly ? undefined : noop}
    />
  );
};

/**
 * Unlike the list header, this one gets isMobile as a flag and receives its back callback in
 * either case.
 */
const SublistHeaderSandbox = () => {
  const isComplete = useBoolean("Is complete", false);
  const attempts = useNumber("Number of attempts?", 0);
  const itemsCount = useNumber("Number of items?", 5);
  const isListPastDue = useBoolean("Is past due?", false);
  const correctiveActionIsRequired = useBoolean("Is corrective action required?", false);
  // The chosen type is used for nothing but the icon, which getItemIcon looks up.
  const type = useSelect("Source item type", ITEM_TYPES.CHECKMARK, Object.values(ITEM_TYPES));
  const text = useText("Item text", "My item");
  const altText = useText("Alternative item text", "Artículo mio");
  const isPastDue = useBoolean("Is past due?", false);
  const isMobile = useBoolean("Is mobile?", true);
  const sweptItemsCount = useNumber("Swept items", 5);
  return (
    <SublistHeader
      listInstance={createList({ isComplete, isPastDue: isListPastDue, itemsCount, attempts })}
      icon={getItemIcon(type)}
      text={text}
      altText={altText}
      correctiveActionIsRequired={correctiveActionIsRequired}
      completionMode={isComplete}
      isPastDue={isPastDue}
      isMobile={isMobile}
      itemsCount={itemsCount}
      sweptItemsCount={sweptItemsCount}
      goToAttempt={noop}
      backToSource={noop}
    />
  );
};

const listHeader: SandboxEntry = {
  name: "List Header",
  components: { "List Header": ListHeaderSandbox, "Sublist Header": SublistHeaderSandbox },
};

export default listHeader;
