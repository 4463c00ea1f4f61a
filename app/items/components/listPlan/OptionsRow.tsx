/*
 * Draws the same row for each state of a query: empty, loading, failed and read. A row is active
 * only if it gets a handler, so it can't be pressed while it is empty or loading. After a failure
 * a press retries the query, and once the options are there a press hands them to the caller.
 */
import type { IconName } from "../../../components";
import { t } from "../../../core/translator";
import { type Query, QueryState } from "../../../graphql/client";
import { ListConfigurationItem } from "./ListConfigurationItem";

interface Props<Option> {
  readonly title: string;
  readonly icon: IconName;
  readonly query: Query<unknown>;
  readonly options: readonly Option[] | null | undefined;
  /**
   * Description of the row when there is nothing to choose from.
   */
  readonly empty: string;
  /** Text for the options that are chosen. */
  readonly describe: (options: readonly Option[]) => string;
  readonly onPress: (options: readonly Option[]) => void;
}

/** A row of a form whose choices have to be read first. */
export const OptionsRow = <Option,>({
  title,
  icon,
  query,
  options,
  empty,
  describe,
  onPress,
}: Props<Option>) => {
  const row = (description: string, press?: () => void) => (
    <ListConfigurationItem
      title={title}
      icon={icon}
      description={description}
      disabled={!press}
      onPress={press}
    />
  );
  return (
    <QueryState
      query={query}
      data={options}
      empty={row(empty)}
      loading={row("")}
      failed={row(t("Could not be read. Try again."), query.retry)}
    >
      {(read) => row(describe(read), () => onPress(read))}
    </QueryState>
  );
};
