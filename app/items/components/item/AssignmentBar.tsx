import { type StyleProp, View, type ViewStyle } from "react-native";
import { useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Icon, Text, Touchable } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import type { State } from "../../../core/store/state";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { isManageMode } from "../../../listEngine/constants";
import { useListMode } from "../../navigation/useListMode";
import { useAssignItem } from "../../saving/useAssignItem";
import { selectCanManageList, selectIsAssignmentLocked, selectPersonToAssign } from "../../state/lists";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import { barLayout } from "./barLayout";

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance?: ListInstanceRecord;
  readonly isReadOnly: boolean;
}

/** Names the person an open item is assigned to. Managers of the list change that with a press. */
export const AssignmentBar = ({ itemResult, listInstance, isReadOnly }: Props) => {
  const isManaged = isManageMode({ mode: useListMode() });
  // The right is asked for here too, since a list stays open when somebody else signs in.
  const canManage = useSelector((state: State) =>
    selectCanManageList(state, listInstance?.listTemplate?.id ?? ""),
  );
  return isManaged && canManage && !isReadOnly ? (
    <AssignButton itemResult={itemResult} />
  ) : (
    <Assignment itemResult={itemResult} />
  );
};

interface AssignmentProps {
  readonly itemResult: ItemResultRecord;
  /** Shown in place of "Not assigned". */
  readonly offer?: string;
  readonly style?: StyleProp<ViewStyle>;
}

const Assignment = ({ itemResult: { itemAssignment }, offer, style }: AssignmentProps) => {
  const { colors } = useAppTheme();
  const person = itemAssignment?.assignedPerson;
  const isOffer = !person && offer !== undefined;
  const color = person ? colors.text : isOffer ? colors.primary : colors.textMuted;
  return (
    <View style={[barLayout, style]}>
      <Icon name={isOffer ? "plus" : "account"} size={16} color={color} />
      {itemAssignment?.shouldPersist && (
        <Icon name="lock" size={16} color={color} accessibilityLabel={t("Permanent assignment")} />
      )}
      <Text variant="caption" numberOfLines={2} style={{ flexShrink: 1, color }}>
        {person ? t("Assigned to %{person}", { person: getFullName(person) }) : (offer ?? t("Not assigned"))}
      </Text>
    </View>
  );
};

/** Assigns the item to the person chosen above the lists, or takes it from them. */
const AssignButton = ({ itemResult }: { readonly itemResult: ItemResultRecord }) => {
  const { ifAuthedPersonDo } = useAuth();
  const assignItem = useAssignItem();
  const isLocked = useSelector(selectIsAssignmentLocked);
  const selected = useSelector(selectPersonToAssign);

  const assign = () => {
    if (!selected) {
      SnackbarManager.show(t("Select a person first."));
      return;
    }
    const isTheirs = itemResult.itemAssignment?.assignedPerson?.id === selected.id;
    const lasting = isLocked ? "PERMANENT" : "TEMPORARY";
    void assignItem(itemResult, selected.id, isTheirs ? "REMOVE" : lasting);
  };
  return (
    <Touchable onPress={() => ifAuthedPersonDo(assign)} style={TARGET}>
      <Assignment
        itemResult={itemResult}
        offer={selected ? t("Assign to %{person}", { person: getFullName(selected) }) : undefined}
        style={TARGET}
      />
    </Touchable>
  );
};

const TARGET = { flex: 1, minHeight: layoutMetrics.touchTarget };
