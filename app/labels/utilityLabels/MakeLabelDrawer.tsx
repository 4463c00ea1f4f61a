import type { ReactNode } from "react";
import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  /** Something is still to be chosen. */
  readonly disabled?: boolean;
  /** Says itself what goes wrong. Nobody waits for it. */
  readonly print: () => Promise<unknown>;
  /** Rows with what can be chosen. */
  readonly children: ReactNode;
}

/** Where people make a label and print it. */
export const MakeLabelDrawer = ({ title, disabled, print, open, requestClose, cancel, children }: Props) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.Header title={title} onClose={requestClose} />
    <Drawer.Content style={{ padding: 0, gap: 0 }}>{children}</Drawer.Content>
    <Drawer.FooterButton
      text={t("Print")}
      disabled={disabled}
      onPress={() => {
        void print();
        requestClose();
      }}
    />
  </Drawer>
);
