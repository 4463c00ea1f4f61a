import { type IconName, IconButton, type PopupProps } from "../../components";
import { BottomSheet } from "../../components/BottomSheet";
import { t } from "../../core/translator";

export interface SheetOption {
  readonly key: string;
  readonly text: string;
  readonly description?: string;
  readonly iconName: IconName;
  readonly onPress: () => void;
  readonly disabled?: boolean;
  /** The option has been pressed and is being carried out. */
  readonly busy?: boolean;
}

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly listTitle: string;
  readonly options: readonly SheetOption[];
}

/** What can be done with a list, a process or a work order as a whole. */
export const ListMenuBottomSheetComponent = ({ listTitle, options, open, requestClose, cancel }: Props) => (
  <BottomSheet
    visible={open}
    onClose={cancel}
    renderHeader={() => (
      <BottomSheet.Header
        centerTitle
        numberOfLines={2}
        title={listTitle}
        left={<IconButton iconName="close" accessibilityLabel={t("Close")} onPress={requestClose} />}
      />
    )}
    renderContent={() =>
      options.map(({ key, ...option }) => (
        <BottomSheet.RowItem
          key={key}
          {...option}
          accessibilityLabel={[option.text, option.description].filter(Boolean).join(". ")}
        />
      ))
    }
  />
);
