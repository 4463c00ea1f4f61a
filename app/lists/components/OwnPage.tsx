import type { ReactNode } from "react";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { OwnArea } from "../../auth/components/OwnArea";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { LISTS_ROOT } from "../../router/paths";

interface Props {
  readonly title: string;
  /** Where the page leads when its person is signed out. */
  readonly start?: string;
  readonly children: ReactNode;
}

/**
 * A page for whoever is signed in. At a sign-out it closes, so that the next person finds the lists. Once somebody has begun
 * something there, it stays and waits for them.
 */
export const OwnPage = ({ title, start = LISTS_ROOT, children }: Props) => {
  const history = useHistory();
  return (
    <OwnArea
      title={title}
      onSignOut={() => history.replace(start)}
      frame={(content) => (
        <Page title={title} parent={start} scrolls={false}>
          {content}
        </Page>
      )}
      locked={<LoginFirst icon="lock-outline" header={t("Log in to go on here.")} />}
    >
      {children}
    </OwnArea>
  );
};
