/*
 * Builds the entries of an item's menu. The state of the item, the list and the signed-in person
 * goes into getAvailableOptions, which decides what is offered; a table then gives each offered
 * key its text, icon and action. Answers go through the commit of the props, while photos, sensor
 * readings and assignments are left to hooks of their own. Actions wrapped in ifAuthedPersonDo
 * depend on somebody being signed in.
 */
import { useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { type IconName, usePromisePortal } from "../../../components";
import type { State } from "../../../core/store/state";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { NoteLinkType } from "../../../database/entities/notes";
import { AddNoteContainer } from "../../../logbook/writing/AddNoteContainer";
import { selectIsDeviceAdmin, selectIsSensorAdmin } from "../../../state/auth/personAuth";
import { selectCanManageList } from "../../state/lists";
import { selectIsMultiPhotoEnabled, useSavePhotoActions } from "../itemTypes/useSavePhotoActions";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import { AssignSensorDrawer } from "./AssignSensorDrawer";
import { getAvailableOptions, type MenuOptionKey, OPTIONS } from "./options";
import type { ItemMenuProps } from "./types";
import { useAssignment } from "./useAssignment";
import { isMeasuredBySensor, useRecordAllSensors } from "./useRecordAllSensors";

interface MenuOption {
  readonly key: MenuOptionKey;
  /**
   * A function, so that the text is translated when it is asked for and not when the table is
   * built.
   */
  readonly getText: () => string;
  readonly icon: IconName;
  readonly onPress: () => void;
}

/** The options of an item's menu, with what they do. */
export const useItemMenuOptions = (props: ItemMenuProps): readonly MenuOption[] => {
  const { itemResult, listInstance, commit, openNumberPad } = props;
  const { authedPersonId, ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  const photos = useSavePhotoActions({ itemResultId: itemResult.id, commit });
  const recordAllSensorsReadings = useRecordAllSensors(props);
  const { selectAndAssignItem, assignItemCommit, previousAssignee } = useAssignment(props);

  // The hooks among these arguments run on each render in the same order, as React requires, so
  // none of them may be moved behind a condition.
  const keys = getAvailableOptions({
    itemResult,
    listInstance,
    authedPersonId,
    isMultiPhotoEnabled: useSelector(selectIsMultiPhotoEnabled),
    isMeasuredBySensor: isMeasuredBySensor({ ...itemResult, listInstance }),
    isSensorAdmin: useSelector(selectIsSensorAdmin),
    isDeviceAdmin: useSelector(selectIsDeviceAdmin),
    hasManageAccess: useCanManage(listInstance),
    hasPreviousAssignee: previousAssignee !== null,
  });

  // Typed as a record of all keys, so a new key in OPTIONS does not compile until it has an entry
  // here. Entries are built even for options that are not offered, and therefore have to cope with
  // missing data.
  const options: Readonly<Record<MenuOptionKey, Omit<MenuOption, "key">>> = {
    [OPTIONS.TAKE_PHOTO]: {
      getText: () => t("Take photo"),
      icon: "camera",
      onPress: () => void photos.onTakePhoto(),
    },
    [OPTIONS.UPLOAD_PHOTO]: {
      getText: () => t("Upload photo"),
      icon: "image",
      onPress: () => void photos.onUploadPhoto(),
    },
    [OPTIONS.LOGBOOK_ENTRY]: {
      getText: () => t("Logbook entry"),
      icon: "note-text-outline",
      onPress: () =>
        ifAuthedPersonDo(() =>
          showPortal(AddNoteContainer, { linkId: itemResult.id, linkType: NoteLinkType.ItemResult }),
        ),
    },
    [OPTIONS.RECORD_ALL]: {
      getText: () => t("Record all sensor readings"),
      icon: "access-point",
      onPress: recordAllSensorsReadings,
    },
    [OPTIONS.CLEAR]: { getText: () => t("Clear"), icon: "eraser", onPress: () => commit({}) },
    [OPTIONS.NA]: {
      getText: () => t("Mark as N/A"),
      icon: "cancel",
      onPress: () => commit({ isMarkedNA: true }),
    },
    [OPTIONS.OUT_OF_ORDER]: {
      getText: () => t("Mark as out of order"),
      icon: "cancel",
      // Saves the same answer as the N/A option; the two differ only in their text.
      onPress: () => commit({ isMarkedNA: true }),
    },
    [OPTIONS.CONNECT_SENSOR]: {
      getText: () => t("Connect sensor"),
      icon: "link-variant",
      onPress: () => {
        // An item without a template has nothing to connect a sensor to, so the press does
        // nothing.
        const itemTemplateId = itemResult.itemTemplate?.id;
        if (itemTemplateId) showPortal(AssignSensorDrawer, { itemTemplateId });
      },
    },
    [OPTIONS.ASSIGN_TO]: {
      getText: () => t("Assign to..."),
      icon: "account-plus-outline",
      onPress: () => void selectAndAssignItem(),
    },
    [OPTIONS.ASSIGN_TO_PREVIOUS_ASSIGNEE]: {
      // The empty object stands in when nobody is remembered: getText can be called on this entry
      // whether or not the option is offered.
      getText: () => t("Assign to %{name}", { name: getFullName(previousAssignee ?? {}) }),
      icon: "account-outline",
      // The null check also narrows the type for assignItemCommit. No drawer opens here, and the
      // remembered person stays the same.
      onPress: () => previousAssignee && assignItemCommit(previousAssignee),
    },
    [OPTIONS.MANUAL_OVERRIDE]: {
      getText: () => t("Manual override"),
      icon: "calculator",
      // openNumberPad is optional in the props; without it the press has no effect after the
      // sign-in.
      onPress: () => ifAuthedPersonDo(() => openNumberPad?.(itemResult.id)),
    },
  };
  // The order of the menu is that of the keys from getAvailableOptions, not that of the table
  // above.
  return keys.map((key) => ({ key, ...options[key] }));
};

/**
 * The selector is called even for a list without a template, because a hook may not be skipped;
 * the fallback only gives it a string to work with.
 */
const useCanManage = ({ listTemplate }: ListInstanceRecord): boolean =>
  useSelector((state: State) => selectCanManageList(state, listTemplate?.id ?? ""));
