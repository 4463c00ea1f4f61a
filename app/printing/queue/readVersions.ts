import { getId } from "../../core/globalId";
import type { Connection } from "../../database";
import { CALCULATED_FROM_PRICE } from "../../rendering/values/graphics";
import { findPriceSettings } from "../../rendering/values/price";
import type { PrintLabel, PrintObject } from "./PrintObject";

/** Leaves out the layout that prints store beside a label's values. A template's versions share its `parentId`. */
const VERSIONS = `SELECT json_array(
    (SELECT json_array(productName, productId, json_remove(ifnull(templateVars, '{}'), '$.cache'))
      FROM DateCode WHERE id = label AND active = 1),
    (SELECT json_array(width, height, template, templateVars)
      FROM DateCodeTemplate WHERE active = 1 AND (parentId = family OR id = family)
      ORDER BY createTime DESC LIMIT 1),
    (SELECT name FROM Product WHERE id = product AND active = 1),
    (SELECT json_group_array(json_array(key, value) ORDER BY key, id)
      FROM ProductVariable WHERE ?2 AND productId = product AND active = 1)
  ) AS version
  FROM (
    SELECT key AS place, value ->> 0 AS label, value ->> 2 AS product,
      (SELECT ifnull(parentId, id) FROM DateCodeTemplate WHERE id = value ->> 1) AS family
    FROM json_each(?1))
  ORDER BY place`;

/**
 * For each label a text that changes when the company has it say something else, as far as a job keeps that: the label with
 * its template and product, and the product's facts if they were taken over together with what somebody entered. Otherwise
 * they are read for each print.
 */
export async function readVersions(
  labels: readonly PrintLabel[],
  renderContext: PrintObject["renderContext"],
  connection: Pick<Connection, "runQuery">,
): Promise<readonly string[]> {
  const ids = labels.map(({ id, template, product }) => [getId(id), getId(template.id), getId(product?.id)]);
  const rows = await connection.runQuery(VERSIONS, [JSON.stringify(ids), renderContext ? 1 : 0]);
  const versions = rows.map(({ version }) => String(version));

  // A code may be made from the price that another label of the print has.
  const price = findPriceSettings(labels);
  const priced = versions[labels.findIndex((label) => price && findPriceSettings([label]) === price)];
  return versions.map((version, at) => {
    const isPricedByOther =
      version.includes(CALCULATED_FROM_PRICE) && !findPriceSettings(labels.slice(at, at + 1));
    return isPricedByOther ? `${version}${priced}` : version;
  });
}
