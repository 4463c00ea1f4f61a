import { add, create, drop, index, type ListedMigration } from "./changes";

/** A migration whose changes the first one makes now. Its name stays, since databases have recorded it. */
const OPEN: ListedMigration = { changes: [], resyncTables: [] };

/**
 * The migrations after the first one, up to number 149, oldest first. They never change; `firstTables` is their result.
 */
export const firstMigrations: Readonly<Record<string, ListedMigration>> = {
  migration1566427600078: OPEN,
  migration1567032400078: OPEN,
  migration1567637200078: OPEN,
  migration1568242000078: OPEN,
  migration1568846800078: OPEN,
  migration1569451600078: OPEN,
  migration1570056400078: OPEN,
  migration1570661200078: OPEN,
  migration1571266000078: {
    changes: [
      add("ItemResult", "systemRecorded", "INTEGER"),
      add("ItemTemplate", "usePreviousResult", "INTEGER"),
    ],
    resyncTables: ["ItemResult", "ItemTemplate"],
  },
  migration1571870800078: {
    changes: [add("Printer", "isDefault", "INTEGER DEFAULT 0")],
    resyncTables: ["Printer"],
  },
  migration1572475600078: OPEN,
  migration1573080400078: {
    changes: [
      create(
        "ItemTemplateHasLabel",
        [
          "itemTemplateParentId TEXT",
          "labelId TEXT",
          "active INTEGER",
          "companyId TEXT",
          "createTime INTEGER",
          "updateTime INTEGER",
          "syncedTime INTEGER",
          "PRIMARY KEY (itemTemplateParentId, labelId)",
        ],
        { ifMissing: true },
      ),
    ],
    resyncTables: ["ItemTemplateHasLabel"],
  },
  migration1573685200078: {
    changes: [add("ItemTemplate", "resultFormula", "TEXT")],
    resyncTables: ["ItemTemplate"],
  },
  migration1574290000078: {
    changes: [
      add("ItemTemplateFlagCondition", "conditionStatus", "INTEGER"),
      add("ItemResultHasItemFlag", "conditionStatus", "INTEGER"),
    ],
    resyncTables: ["ItemTemplateFlagCondition", "ItemResultHasItemFlag"],
  },
  migration1574894800078: OPEN,
  migration1575499600078: {
    changes: [
      add("ItemTemplate", "autoRecordRanges", "INTEGER"),
      add("ItemTemplate", "autoRecordFoodSafety", "INTEGER"),
    ],
    resyncTables: ["ItemTemplate"],
  },
  migration1576104400078: OPEN,
  migration1576709200078: {
    changes: [],
    resyncTables: ["SensorZone", "SensorZoneInstance", "SensorZoneInstanceReading"],
  },
  migration1577314000078: OPEN,
  migration1577918800078: OPEN,
  migration1578523600078: OPEN,
  migration1579128400078: OPEN,
  migration1579733200078: {
    changes: [
      add("Printer", "isShared", "INTEGER NOT NULL DEFAULT 0"),
      add("DeviceHasPrinter", "printOrder", "INTEGER NOT NULL DEFAULT 0"),
    ],
    resyncTables: ["Printer", "DeviceHasPrinter"],
  },
  migration1580338000078: OPEN,
  migration1580942800078: OPEN,
  migration1581547600078: { changes: [add("Printer", "port", "INTEGER")], resyncTables: [] },
  migration1582152400078: {
    changes: [add("Device", "parallelTranslationsEnabled", "INTEGER")],
    resyncTables: [],
  },
  migration1582757200078: OPEN,
  migration1583362000078: {
    changes: [
      drop("LocalizationText", { ifExists: true }),
      create(
        "LocalizationText",
        [
          "localizationSetId TEXT",
          "languageId TEXT",
          "localizedText TEXT",
          "companyId TEXT",
          "createTime INTEGER",
          "updateTime INTEGER",
          "active INTEGER",
          "syncedTime INTEGER",
        ],
        { ifMissing: true },
      ),
    ],
    resyncTables: ["LocalizationText"],
  },
  migration1583966800078: {
    changes: [
      create(
        "ExternalLinks",
        [
          "id TEXT PRIMARY KEY",
          "name TEXT",
          "uri TEXT",
          "iconName TEXT",
          "companyId TEXT",
          "locationId TEXT",
          "createTime INTEGER",
          "updateTime INTEGER",
          "active INTEGER",
          "syncedTime INTEGER",
        ],
        { ifMissing: true },
      ),
    ],
    resyncTables: ["ExternalLinks"],
  },
  migration1584571600078: {
    changes: [
      add("SensorZoneInstance", "simulation", "INTEGER NOT NULL DEFAULT 0"),
      add("SensorZoneInstance", "simulationSensitivity", "INTEGER NOT NULL DEFAULT 0"),
    ],
    resyncTables: ["SensorZoneInstance", "SensorZoneInstanceReading"],
  },
  migration1585176400078: { changes: [add("Person", "language", "TEXT")], resyncTables: ["Person"] },
  migration1585781200078: {
    changes: [add("Device", "tasksDueRepeatConfig", "INTEGER DEFAULT 0")],
    resyncTables: [],
  },
  migration1586386000078: OPEN,
  migration1586990800078: OPEN,
  migration1587595600078: OPEN,
  migration1588200400078: OPEN,
  migration1588805200078: OPEN,
  migration1589410000078: OPEN,
  migration1590014800078: {
    changes: [add("Device", "pushToken", "TEXT"), add("Device", "platform", "TEXT")],
    resyncTables: [],
  },
  migration1590619600078: OPEN,
  migration1591224400078: OPEN,
  migration1591829200078: {
    changes: [add("ListInstance", "score", "INTEGER"), add("ListInstance", "maxPossibleScore", "INTEGER")],
    resyncTables: [],
  },
  migration1592434000078: OPEN,
  migration1593038800078: OPEN,
  migration1593643600078: {
    changes: [
      add("ListTemplate", "unscheduledTimeToComplete", "INTEGER"),
      add("ListTemplate", "unscheduledTimeToCompleteScale", "TEXT"),
      add("ListTemplate", "unscheduledTimeToExpire", "INTEGER"),
      add("ListTemplate", "unscheduledTimeToExpireScale", "TEXT"),
    ],
    resyncTables: ["ListTemplate"],
  },
  migration1594248400078: { changes: [add("Device", "personId", "TEXT")], resyncTables: [] },
  migration1594853200078: {
    changes: [
      add("Device", "physicalDeviceId", "TEXT"),
      create(
        "PhysicalDevice",
        [
          "id TEXT PRIMARY KEY",
          "pushToken TEXT",
          "userId TEXT",
          "platform TEXT",
          "createTime INTEGER NOT NULL",
          "updateTime INTEGER NOT NULL",
          "active INTEGER NOT NULL",
          "syncedTime INTEGER",
        ],
        { ifMissing: true },
      ),
    ],
    resyncTables: ["PhysicalDevice"],
  },
  migration1595458000078: {
    changes: [add("ListInstance", "isTopLevel", "INTEGER")],
    resyncTables: ["ListInstance"],
  },
  migration1596062800078: {
    changes: [
      index("DateCodeCategory", "DateCodeCategory_id", ["id"], { unique: true }),
      index("DateCodeLabel", "DateCodeLabel_id", ["id"], { unique: true }),
      index("DateCodeHasCategory", "DateCodeHasCategory_dateCodeCategoryId_and_dateCodeId", [
        "dateCodeCategoryId",
        "dateCodeId",
      ]),
    ],
    resyncTables: [],
  },
  migration1596667600078: {
    changes: [add("Person", "hidden", "INTEGER DEFAULT 0")],
    resyncTables: ["Person"],
  },
  migration1597272400078: {
    changes: [add("DateCodeTemplate", "width", "INTEGER"), add("DateCodeTemplate", "height", "INTEGER")],
    resyncTables: ["DateCodeTemplate"],
  },
  migration1597877200078: {
    changes: [add("ItemResult", "isDisplayed", "INTEGER")],
    resyncTables: ["ItemResult"],
  },
  migration1598482000078: { changes: [add("Person", "deactivatedByUserId", "TEXT")], resyncTables: [] },
  migration1599086800078: {
    changes: [
      drop("FeatureToggle"),
      create("FeatureToggle", ["uniqueId TEXT PRIMARY KEY", "activated INTEGER", "syncedTime INTEGER"], {
        ifMissing: true,
      }),
    ],
    resyncTables: ["FeatureToggle"],
  },
  migration1599691600078: { changes: [add("FeatureToggle", "localActivated", "INTEGER")], resyncTables: [] },
  migration1600296400078: {
    changes: [add("ListTemplate", "displayListSummary", "INTEGER DEFAULT 0")],
    resyncTables: ["ListTemplate"],
  },
  migration1600901200078: OPEN,
  migration1601506000078: {
    changes: [add("ItemTemplate", "allowGalleryImage", "INTEGER DEFAULT 0")],
    resyncTables: ["ItemTemplate"],
  },
  migration1602110800078: {
    changes: [
      index("LocalizationText", "LocalizationText_localizationSetId_languageId", [
        "localizationSetId",
        "languageId",
      ]),
      index("LocalizationSet", "LocalizationSet_id", ["id"]),
    ],
    resyncTables: [],
  },
  migration1602715600078: OPEN,
  migration1603320400078: OPEN,
  migration1603925200078: OPEN,
  migration1604530000078: OPEN,
  migration1605134800078: OPEN,
  migration1605739600078: OPEN,
  migration1606344400078: OPEN,
  migration1606949200078: OPEN,
  migration1607554000078: {
    changes: [
      add("Printer", "lastSuccessfulPrint", "INTEGER DEFAULT NULL"),
      add("Printer", "lastFailedPrint", "INTEGER DEFAULT NULL"),
    ],
    resyncTables: ["Printer"],
  },
  migration1608158800078: {
    changes: [
      add("DateCodeTemplate", "requiresAuth", "INTEGER NOT NULL DEFAULT 0"),
      add("DateCodeTemplate", "requiresInput", "INTEGER NOT NULL DEFAULT 0"),
    ],
    resyncTables: ["DateCodeTemplate"],
  },
  migration1608763600078: OPEN,
  migration1609368400078: OPEN,
  migration1609973200078: {
    changes: [
      add("DateCodeLabel", "deviceId", "TEXT DEFAULT NULL"),
      add("DateCodeLabel", "printerId", "TEXT DEFAULT NULL"),
    ],
    resyncTables: [],
  },
  migration1610578000078: OPEN,
  migration1611182800078: OPEN,
  migration1611787600078: {
    changes: [add("CompanyGlobalSettings", "daysBeforeTimeOff", "INTEGER DEFAULT NULL")],
    resyncTables: ["CompanyGlobalSettings"],
  },
  migration1612392400078: OPEN,
  migration1612997200078: {
    changes: [
      add("WorkflowInstance", "lastValue", "TEXT DEFAULT NULL"),
      add("WorkflowInstance", "totalStatesCount", "INTEGER DEFAULT NULL"),
      add("WorkflowInstance", "currentStateNumber", "INTEGER DEFAULT NULL"),
    ],
    resyncTables: ["WorkflowInstance"],
  },
  migration1613602000078: { changes: [add("Workflow", "unitId", "TEXT")], resyncTables: ["Workflow"] },
  migration1614206800078: {
    changes: [add("ItemTemplate", "autoRecordAlways", "INTEGER DEFAULT 0")],
    resyncTables: ["ItemTemplate"],
  },
  migration1614811600078: {
    changes: [index("DateCode", "dateCode_id", ["id"], { unique: true })],
    resyncTables: [],
  },
  migration1615416400078: {
    changes: [index("DateCode", "dateCode_dateCodeCategory", ["dateCodeCategoryId"])],
    resyncTables: [],
  },
  migration1616021200078: {
    changes: [add("Device", "shouldShowWorkflowsWithinList", "INTEGER DEFAULT 0")],
    resyncTables: [],
  },
  migration1616626000078: { changes: [add("DateCode", "imageFileId", "TEXT")], resyncTables: ["DateCode"] },
  migration1617230800078: {
    changes: [add("DateCodeBatchHasDateCode", "printOrder", "INTEGER DEFAULT 0")],
    resyncTables: ["DateCodeBatchHasDateCode", "DateCodeTemplate"],
  },
  migration1617835600078: {
    changes: [add("Person", "notificationMethods", "INTEGER DEFAULT 0")],
    resyncTables: ["Person"],
  },
  migration1618440400078: {
    changes: [add("CompanyGlobalSettings", "showPersonContactInfo", "INTEGER DEFAULT NULL")],
    resyncTables: ["CompanyGlobalSettings"],
  },
  migration1619045200078: OPEN,
  migration1619650000078: {
    changes: [
      drop("LocalizationText", { ifExists: true }),
      create("LocalizationText", [
        "localizationSetId TEXT",
        "languageId TEXT",
        "localizedText TEXT",
        "companyId TEXT",
        "createTime INTEGER",
        "updateTime INTEGER",
        "active INTEGER",
        "syncedTime INTEGER",
        "PRIMARY KEY (localizationSetId, languageId)",
      ]),
    ],
    resyncTables: ["LocalizationText"],
  },
  migration1620254800078: OPEN,
  migration1620859600078: OPEN,
  migration1621464400078: OPEN,
  migration1622069200078: OPEN,
  migration1622674000078: {
    changes: [add("ItemTemplate", "maxVal3", "INTEGER"), add("ItemTemplate", "minVal3", "INTEGER")],
    resyncTables: ["ItemTemplate"],
  },
  migration1623278800078: {
    changes: [add("WorkflowInstance", "sensorZoneInstanceId", "TEXT")],
    resyncTables: ["WorkflowInstance"],
  },
  migration1623883600078: {
    changes: [
      drop("DateCodeBatch", { ifExists: true }),
      create("DateCodeBatch", [
        "id TEXT PRIMARY KEY",
        "name TEXT NOT NULL",
        "dirtyTime INTEGER",
        "locationId TEXT",
        "categoryId TEXT",
        "createTime INTEGER",
        "updateTime INTEGER",
        "companyId TEXT",
        "syncedTime INTEGER",
        "active INTEGER",
        "collated INTEGER DEFAULT 0",
      ]),
    ],
    resyncTables: ["DateCodeBatch"],
  },
  migration1624488400078: {
    changes: [add("Printer", "lastKnownStatus", "TEXT"), add("Printer", "lastStatusCheckTime", "INTEGER")],
    resyncTables: [],
  },
  migration1625093200078: OPEN,
  migration1625698000078: OPEN,
  migration1626302800078: {
    changes: [add("ItemResult", "isMarkedNA", "INTEGER"), add("ItemAudit", "isMarkedNA", "INTEGER")],
    resyncTables: ["ItemResult", "ItemAudit"],
  },
  migration1626907600078: {
    changes: [add("DateCode", "autoPrintOnAptCompleted", "INTEGER")],
    resyncTables: ["DateCode"],
  },
  migration1627512400078: {
    changes: [add("CompanyGlobalSettings", "deviceAccessInformationLibrary", "INTEGER DEFAULT NULL")],
    resyncTables: ["CompanyGlobalSettings"],
  },
  migration1628117200078: {
    changes: [add("CompanyGlobalSettings", "pinLength", "INTEGER")],
    resyncTables: ["CompanyGlobalSettings"],
  },
  migration1628722000078: {
    changes: [add("MobileAppCommand", "active", "INTEGER DEFAULT 1")],
    resyncTables: [],
  },
  migration1629326800078: {
    changes: [add("PhysicalDevice", "tarvoLauncherVersion", "TEXT DEFAULT NULL")],
    resyncTables: [],
  },
  migration1629931600078: {
    changes: [
      add("ItemTemplateConditionalDisplay", "resultId", "TEXT DEFAULT NULL"),
      add("ItemTemplateConditionalDisplay", "displayItemTemplateId", "TEXT DEFAULT NULL"),
    ],
    resyncTables: ["ItemTemplateConditionalDisplay"],
  },
  migration1630536400078: OPEN,
  migration1631141200078: OPEN,
  migration1631746000078: {
    changes: [
      add("DateCodeTemplate", "printMarginTop", "INTEGER NOT NULL DEFAULT 0.05"),
      add("DateCodeTemplate", "printMarginRight", "INTEGER NOT NULL DEFAULT 0.05"),
      add("DateCodeTemplate", "printMarginBottom", "INTEGER NOT NULL DEFAULT 0.05"),
      add("DateCodeTemplate", "printMarginLeft", "INTEGER NOT NULL DEFAULT 0.05"),
    ],
    resyncTables: ["DateCodeTemplate"],
  },
  migration1632350800078: { changes: [add("DateCode", "productId", "TEXT")], resyncTables: ["DateCode"] },
  migration1632955600078: {
    changes: [add("ProductVariable", "syncedTime", "INTEGER")],
    resyncTables: ["ProductVariable"],
  },
  migration1633560400078: {
    changes: [
      add("ItemTemplate", "displayOptionsInline", "INTEGER DEFAULT 0"),
      add("ItemTemplate", "formulaOutputFormat", "TEXT DEFAULT 'NUMBER'"),
    ],
    resyncTables: ["ItemTemplate"],
  },
  migration1634165200078: {
    changes: [add("DateCodeBatch", "autoPrintOnAptCompleted", "INTEGER DEFAULT 0")],
    resyncTables: ["DateCodeBatch"],
  },
  migration1634770000078: {
    changes: [
      add("ItemTemplateConditionalDisplay", "conditionalItemTemplateParentId", "TEXT"),
      add("ItemTemplateConditionalDisplay", "displayItemTemplateParentId", "TEXT"),
    ],
    resyncTables: ["ItemTemplateConditionalDisplay"],
  },
  migration1635374800078: {
    changes: [add("ListInstance", "referenceId", "TEXT"), add("ListTemplate", "referenceName", "TEXT")],
    resyncTables: ["ListInstance", "ListTemplate"],
  },
  migration1635979600078: OPEN,
  migration1636584400078: OPEN,
  migration1637189200078: OPEN,
  migration1637794000078: OPEN,
  migration1638398800078: OPEN,
  migration1639003600078: OPEN,
  migration1639608400078: OPEN,
  migration1640213200078: OPEN,
  migration1640818000078: OPEN,
  migration1641422800078: OPEN,
  migration1642027600078: {
    changes: [add("DateCode", "externalLabelId", "TEXT")],
    resyncTables: ["DateCode"],
  },
  migration1642632400078: {
    changes: [
      drop("DateCodeOnHand"),
      create("DateCodeOnHand", [
        "dateCodeId TEXT PRIMARY KEY",
        "updateTime INTEGER",
        "locationId TEXT",
        "dirtyTime INTEGER",
        "unitsOnHand INTEGER",
        "active INTEGER",
        "createTime INTEGER",
        "syncedTime INTEGER",
      ]),
    ],
    resyncTables: ["DateCodeOnHand"],
  },
  migration1643237200078: {
    changes: [
      index("DateCode", "dateCode_productName", ["productName"]),
      index("DateCode", "dateCode_externalLabelId", ["externalLabelId"]),
    ],
    resyncTables: [],
  },
  migration1643842000078: {
    changes: [add("Company", "primaryColor", "TEXT DEFAULT NULL")],
    resyncTables: ["Company"],
  },
  migration1644446800078: {
    changes: [
      create(
        "DateCodeCategoryHasGroup",
        [
          "id TEXT PRIMARY KEY",
          "groupId TEXT NOT NULL",
          "dateCodeCategoryId TEXT NOT NULL",
          "active INTEGER NOT NULL DEFAULT 1",
          "createTime INTEGER NOT NULL",
          "updateTime INTEGER NOT NULL",
          "syncedTime INTEGER",
        ],
        { ifMissing: true },
      ),
    ],
    resyncTables: ["DateCodeCategoryHasGroup"],
  },
  migration1645051600078: {
    changes: [add("DateCode", "requiresInput", "TINYINT DEFAULT 0")],
    resyncTables: ["DateCode"],
  },
  migration1645656400078: {
    changes: [index("ProductVariable", "ProductVariable_productId", ["productId"])],
    resyncTables: [],
  },
  migration1646261200078: { changes: [add("MobileAppCommand", "receivedTime", "INTEGER")], resyncTables: [] },
  migration1646866000078: { changes: [add("MobileAppCommand", "syncedTime", "INTEGER")], resyncTables: [] },
  migration1647470800078: {
    changes: [index("ProductVariable", "ProductVariable_key_active", ["key", "active"])],
    resyncTables: [],
  },
  migration1648075600078: {
    changes: [
      add("ItemOption", "icon", "TEXT DEFAULT NULL"),
      add("ItemOption", "color", "TEXT DEFAULT NULL"),
    ],
    resyncTables: ["ItemOption", "AdHocItemTemplate"],
  },
  migration1648680400078: { changes: [add("LabelOption", "name", "TEXT")], resyncTables: ["LabelOption"] },
  migration1649285200078: OPEN,
  migration1649890000078: OPEN,
  migration1650494800078: OPEN,
  migration1651099600078: OPEN,
  migration1651704400078: {
    changes: [
      index("ProductVariable", "ProductVariable_productId_active_updateTime", [
        "productId",
        "active",
        "updateTime",
      ]),
    ],
    resyncTables: [],
  },
  migration1652309200078: OPEN,
  migration1652914000078: {
    changes: [add("ListTemplate", "subListType", "TEXT")],
    resyncTables: ["ListTemplate"],
  },
  migration1653518800078: { changes: [add("DateCode", "backgroundId", "TEXT")], resyncTables: ["DateCode"] },
  migration1654123600078: OPEN,
  migration1654728400078: {
    changes: [
      create(
        "LabelPrintData",
        [
          "dateCodeLabelId TEXT PRIMARY KEY NOT NULL",
          "data TEXT NOT NULL",
          "active INTEGER NOT NULL DEFAULT 1",
          "createTime INTEGER NOT NULL",
          "updateTime INTEGER NOT NULL",
          "syncedTime INTEGER",
        ],
        { ifMissing: true },
      ),
    ],
    resyncTables: [],
  },
  migration1655333200078: { changes: [add("Printer", "separation", "TEXT")], resyncTables: [] },
};
