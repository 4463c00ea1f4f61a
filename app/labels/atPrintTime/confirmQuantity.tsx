/*
 * Lets a number up to and including the threshold pass at once, and above it resolves to the
 * answer given in a dialog. With a threshold of 50, 50 copies go on unasked and 51 don't.
 */
import { Text, useAppTheme } from "../../components";
import { confirm } from "../../components/confirm";
import { t } from "../../core/translator";

/** Asks about an unusual number of copies: labels cost money, and a digit too many is soon typed. */
export const confirmQuantity = async (printQuantity: number, printThreshold: number): Promise<boolean> =>
  printQuantity <= printThreshold ||
  confirm({
    title: t("Your label printing is impressive!"),
    text: (
      <>
        {t("You told Kevra to print")} <Quantity printQuantity={printQuantity} />
        {t(
          ". You usually print less than %{printThreshold} at a time. We want to make sure you meant to print more.",
          { printThreshold },
        )}
      </>
    ),
    cancelText: t("Cancel print"),
    confirmText: t("Confirm quantity"),
    isHarmless: true,
  });

/**
 * A component of its own, since useAppTheme is a hook and can't be called in the plain function
 * above.
 */
const Quantity = ({ printQuantity }: { readonly printQuantity: number }) => {
  const { colors } = useAppTheme();
  return <Text style={{ color: colors.primary }}>{t("%{printQuantity} labels", { printQuantity })}</Text>;
};
