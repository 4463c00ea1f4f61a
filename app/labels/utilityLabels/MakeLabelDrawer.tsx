import { type ReactNode, useState } from "react";
import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";

interface Props extends Pick<PopupProps, "open" | "requestClose" | "cancel"> {
  readonly title: string;
  /** Something is still to be chosen. */
  readonly disabled?: boolean;
  /** Somebody has entered something that would be lost. */
  readonly isWritten?: boolean;
  /** Says itself what goes wrong, and answers whether the labels will come out. */
  readonly print: () => Promise<boolean>;
  /** Rows with what can be chosen. */
  readonly children: ReactNode;
}

/** Where people make a label and print it. It stays until a printer has taken that. */
export const MakeLabelDrawer = ({
  title,
  disabled = false,
  isWritten = false,
  print,
  open,
  requestClose,
  cancel,
  children,
}: Props) => {
  const [isPrinting, setIsPrinting] = useState(false);
  const printAndClose = async () => {
    setIsPrinting(true);
    if (await print()) requestClose();
    setIsPrinting(false);
  };
  useUnsaved(isWritten);
  // Everybody may print it.
  useIsForAll(isWritten);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={title} onClose={requestClose} />
      <Drawer.Content style={{ padding: 0, gap: 0 }}>{children}</Drawer.Content>
      <Drawer.FooterButton
        text={t("Print")}
        loading={isPrinting}
        disabled={disabled || isPrinting}
        onPress={() => void printAndClose()}
      />
    </Drawer>
  );
};
