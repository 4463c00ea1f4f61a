// The tables after the first 149 migrations, as devices have them. They never change: later migrations go on from here.

/** The columns of each table, as SQL. */
export const firstTables: Readonly<Record<string, string>> = {
  AdHocItemTemplate: `
    itemTemplateId text, listTemplateId text, sortOrder int, createTime int, updateTime int, syncedTime int,
    active int, PRIMARY KEY (itemTemplateId, listTemplateId)`,
  Announcement: `
    id text, title text, fileId text, locationId text, displayImmediately int, shareAll int, startDate int,
    expirationDate int, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  AnnouncementConfirmation: `
    id text, personId text, announcementId text, locationId text, completionTime int, failedAttempts int,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (personId, announcementId)`,
  AnnouncementHasGroup: `
    announcementId text, groupId text, active int DEFAULT 1, syncedTime int,
    PRIMARY KEY (announcementId, groupId)`,
  AnnouncementOption: `
    id text, announcementId text, questionId text, labelText text, correctOptionId text,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  AnnouncementQuestion: `
    id text, announcementId text, prompt text, sortOrder int, correctOptionId text, active int DEFAULT 1,
    createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  AnnouncementsGroups: `
    AnnouncementId text NOT NULL, GroupId text NOT NULL, PRIMARY KEY (AnnouncementId, GroupId)`,
  AssetInstance: `
    id text, locationId text, deadline int, completionTime int, submitTime int, hideComplete int,
    incompleteCount int, lateCount int, dirtyTime int, unresolvedNoteCount int, unsweptCount int,
    useForScoring int, createTime int, updateTime int, assignedId text, serverDeleted int DEFAULT 0,
    onTimeCount int, companyId text, syncedTime int, active int DEFAULT 1, date int, bump int,
    submitPersonId text, instanceTitle text, listId text, listTemplateId text, editedAfterSubmit int,
    createPersonId text, displayTime int, parentId text, expireTime int, score int, maxPossibleScore int,
    startTime int, isTopLevel int, rootListInstanceId text, workflowInstanceId text,
    workflowStateInstanceId text, referenceId text, contentGroupId text, PRIMARY KEY (id)`,
  AssetInstanceProperty: `
    id text, completionTime int, fileResultId text, assignmentId text, personId text, swept int DEFAULT 0,
    resultId text, itemTemplateId text, dirtyTime int, locationId text, createTime int, updateTime int,
    resultDouble real, syncedTime int, active int DEFAULT 1, resultText text, sortOrder int, saverId text,
    listInstanceId text, resultString text, systemRecorded int, isDisplayed int, isMarkedNA int,
    PRIMARY KEY (id)`,
  ClockPunch: `
    id text, manualInNote text, personId text, manualIn int, overMaxShift int, noShiftFlag int, clockIn int,
    parentId text, clockOut int, dirtyTime int, locationId text, manualOut int, createTime int,
    updateTime int, earlyOutFlag int, lateInFlag int, outGeoLocationId text, syncedTime int, resolved int,
    active int DEFAULT 1, earlyInFlag int, shiftId text, manualOutNote text, inGeoLocationId text, type int,
    inPhotoId text, lateOutFlag int, outPhotoId text, PRIMARY KEY (id)`,
  ClockPunchFlag: `
    id text, name text, type int, syncedTime int, PRIMARY KEY (id)`,
  ClockPunchHasFlag: `
    id text, clockPunchParentId text, clockPunchFlagId text, note text, resolved int,
    resolvedByPersonId text, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  Company: `
    id text, name text, streetAddress text, city text, state text, zip text, phoneNumber text,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, primaryColor text,
    PRIMARY KEY (id)`,
  CompanyGlobalSettings: `
    id text, deactivateTime int, allowManualPunches int, payPeriod text, payPeriodData text, dayEndHour int,
    flagOutsideWindow int, weekStartsOn int, maxShiftSeconds int, dirtyTime int, punchWindow int,
    dayStartHour int, createTime int, updateTime int, syncedTime int, companyId text, active int,
    employeeTimeout int, timezone text, maxNumOfNotifications int, blockEarlyPunches int,
    sharedScheduleView int, allowUnpaidBreaks int, defaultBreakLength int, primaryLanguageId text,
    temperatureUnit text, labelsPrintConfirmation int, labelsPrintConfirmationQuantity int,
    deviceAccessLists int, daysBeforeTimeOff int, showPersonContactInfo int,
    deviceAccessInformationLibrary int, pinLength int, contentGroupId text, locationId text,
    PRIMARY KEY (id)`,
  CompanyModule: `
    id text, updateTime int, companyId text, dirtyTime int, active int, module text, createTime int,
    syncedTime int, PRIMARY KEY (id)`,
  ContentGroup: `
    id text, name text, updateTime int, companyId text, logoId text, dirtyTime int, active int,
    createTime int, syncedTime int, PRIMARY KEY (id)`,
  DateCode: `
    id text, externalLabelId text, productName text, displayPrepTime int, minUnits real, dirtyTime int,
    locationId text, categoryId text, createTime int, dateCodeCategoryId text, updateTime int,
    templateVars text, useForPrepList int, usesPrepList int, unit int, companyId text, syncedTime int,
    numUnits real, active int DEFAULT 1, duration int, parentTemplateId text, onHandId text, sales real,
    expiredPrompt int, imageFileId text, autoPrintOnAptCompleted int, productId text,
    requiresInput int DEFAULT 0, backgroundId text, PRIMARY KEY (id)`,
  DateCodeBackground: `
    id text, name text, fileId text, width real, height real, locationId text, active int DEFAULT 1,
    createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  DateCodeBatch: `
    id text, name text NOT NULL, dirtyTime int, locationId text, categoryId text, createTime int,
    updateTime int, companyId text, syncedTime int, active int, collated int DEFAULT 0,
    autoPrintOnAptCompleted int DEFAULT 0, PRIMARY KEY (id)`,
  DateCodeBatchHasDateCode: `
    batchId text, dateCodeId text, syncedTime int, printOrder int DEFAULT 0,
    PRIMARY KEY (batchId, dateCodeId)`,
  DateCodeCategory: `
    id text, name text, color text, companyId text, locationId text, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, PRIMARY KEY (id)`,
  DateCodeCategoryHasGroup: `
    id text NOT NULL, groupId text NOT NULL, dateCodeCategoryId text NOT NULL,
    active int NOT NULL DEFAULT 1, createTime int NOT NULL, updateTime int NOT NULL, syncedTime int,
    PRIMARY KEY (id)`,
  DateCodeHasCategory: `
    id text, dateCodeId text, dateCodeCategoryId text, createTime int, updateTime int, active int,
    syncedTime int, PRIMARY KEY (id)`,
  DateCodeLabel: `
    id text, syncedTime int, dirtyTime int, locationId text, expireTime int, count int, createTime int,
    startTime int, endPersonId text, templateVars text, active int DEFAULT 1, dateCodeId text,
    dateCodeTemplateId text, updateTime int, endTime int, startPersonId text, deviceId text, printerId text,
    PRIMARY KEY (id)`,
  DateCodeOnHand: `
    dateCodeId text, updateTime int, locationId text, dirtyTime int, unitsOnHand real, active int DEFAULT 1,
    createTime int, syncedTime int, PRIMARY KEY (dateCodeId)`,
  DateCodeOverride: `
    dateCodeId text, syncedTime int, dirtyTime int, locationId text, companyId text, templateVars text,
    active int DEFAULT 1, createTime int, updateTime int, PRIMARY KEY (dateCodeId)`,
  DateCodeTemplate: `
    id text, syncedTime int, dirtyTime int, template text, templateVars text, createTime int, name text,
    parentId text, active int DEFAULT 1, updateTime int, glyphorVersion text, width int, height int,
    requiresAuth int NOT NULL DEFAULT 0, requiresInput int NOT NULL DEFAULT 0,
    printMarginTop real NOT NULL DEFAULT 0.05, printMarginRight real NOT NULL DEFAULT 0.05,
    printMarginBottom real NOT NULL DEFAULT 0.05, printMarginLeft real NOT NULL DEFAULT 0.05,
    backgroundId text, labelMediaParentId text, PRIMARY KEY (id)`,
  DateCodeUsesPrepList: `
    id text, syncedTime int, dirtyTime int, unit text, dateCodeId text NOT NULL, locationId text NOT NULL,
    active int NOT NULL DEFAULT 1, createTime int, updateTime int, PRIMARY KEY (id)`,
  Device: `
    id text, defaultPrinter text, tasksDueTextChangedDate int, osVersion text, name text, udId text,
    dirtyTime int, locationId text, createTime int, tasksDueSpokenTextEnabled int, tasksDueAlertWindow int,
    syncBackEnabled int, tasksDisplayAlert int, tasksDueAlert int, syncedTime int, companyId text,
    active int DEFAULT 1, tasksDueSoundIndex int, tasksDisplaySoundIndex int, deviceType text,
    tasksDisplaySpokenText text, tasksDisplaySpokenTextEnabled int, tasksDisplayTextChangedBy text,
    tasksDisplayTextChangedDate int, preferences text, updateTime int, syncBackUntilDate int,
    tasksDueSpokenText text, tasksDueTextChangedBy text, tasksDueRepeatConfig int DEFAULT 0, uniqueId text,
    manufacturer text, model text, systemName text, brand text, userAgent text, bundleId text,
    buildNumber text, version text, parallelTranslationsEnabled int, pushToken text, platform text,
    personId text, physicalDeviceId text, shouldShowWorkflowsWithinList int DEFAULT 0, PRIMARY KEY (id)`,
  DeviceHasPrinter: `
    id text, deviceId text, printerId text, locationId text, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, printOrder int NOT NULL DEFAULT 0, PRIMARY KEY (id)`,
  DirtyEvent: `
    id INTEGER PRIMARY KEY AUTOINCREMENT, tableName text NOT NULL, itemId text NOT NULL,
    CONSTRAINT DirtyEvent_tableName_itemId UNIQUE (tableName, itemId)`,
  Email: `
    id text, syncedTime int, dirtyTime int, email text, companyId text, createTime int, "primary" int,
    active int, personId text, updateTime int, PRIMARY KEY (id)`,
  ExternalLinks: `
    id text, name text, uri text, iconName text, companyId text, locationId text, createTime int,
    updateTime int, active int, syncedTime int, PRIMARY KEY (id)`,
  FeatureToggle: `
    uniqueId text, activated int DEFAULT 0, localActivated int, syncedTime int, PRIMARY KEY (uniqueId)`,
  File: `
    id text, uploadAttempts int DEFAULT 0, isPrivate int, html text, companyId text,
    deviceDeleted int DEFAULT 0, height int, processing int, bytes int, width int, fullSizeId text,
    name text, createTime int, bucket text, deviceId text, deactivateTime int, thumbId text,
    fileExtension text, syncedTime int, updateTime int, ownerNoteId text, active int DEFAULT 1,
    personId text, locationId text, local text, dirtyTime int, uploaded int, downloadAttempts int DEFAULT 0,
    serverDeleted int DEFAULT 0, deleteAfterUpload int, itemResultId text, ownerNoteActionId text,
    downloaded int, type int, isThumb int, s3File text, PRIMARY KEY (id)`,
  GeoLocation: `
    id text, country text, dirtyTime int, syncedTime int, state text, longitude real, createTime int,
    zip text, updateTime int, city text, latitude real, type int, active int DEFAULT 1, radius real,
    PRIMARY KEY (id)`,
  Group: `
    id text, name text, color text, adminAccess int, logbookAccess int, deviceAdmin int,
    schedulingAccess int, sensorAdmin int, sensorsPermissions int, employeeTimeout int,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  GroupLocationSettings: `
    locationId text, groupId text, target real, useForScheduling int, active int, createTime int,
    updateTime int, syncedTime int, timeOffRequestsDayLimit int, PRIMARY KEY (locationId, groupId)`,
  InformationCategory: `
    id text, syncedTime int, dirtyTime int, companyId text, locationId text, createTime int, name text,
    active int, updateTime int, deactivateTime int, PRIMARY KEY (id)`,
  InformationFile: `
    id text, informationId text, categoryId text, fileId text, companyId text, locationId text,
    groupId text, shareAll int, sortOrder int, expiration int, deactivateTime int, active int DEFAULT 1,
    createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  InformationSubcategory: `
    id text, title text, categoryId text, companyId text, locationId text, shareAll int, expiration int,
    active int DEFAULT 1, createTime int, updateTime int, deactivateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  InformationSubcategory_Has_Group: `
    id text, informationId text, updateTime int, companyId text, dirtyTime int, groupId text, active int,
    createTime int, syncedTime int, PRIMARY KEY (id)`,
  InvoiceItemTypeCategory: `
    id text, name text, active int, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  InvoiceItemTypeCategoryHasCompany: `
    id text, invoiceItemTypeCategoryId text, companyId text, active int, createTime int, updateTime int,
    syncedTime int, PRIMARY KEY (id)`,
  ItemAssignment: `
    id text, assignerId text, assignedId text, itemTemplateId text, persist int, locationId text,
    assignedTime int, createTime int, updateTime int, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ItemAudit: `
    id text, completionTime int, assignmentId text, auditPersonId text, personId text, employeeId text,
    auditComment text, resultId text, itemTemplateId text, dirtyTime int, locationId text, createTime int,
    updateTime int, resultDouble real, syncedTime int, active int DEFAULT 1, resultText text, sortOrder int,
    saverId text, listInstanceId text, resultString text, isMarkedNA int, PRIMARY KEY (id)`,
  ItemAuditHasPeripheral: `
    itemAuditId text, peripheralId text, locationId text, createTime int, updateTime int, syncedTime int,
    active int, PRIMARY KEY (itemAuditId)`,
  ItemAuditValue: `
    id text, itemAuditId text NOT NULL, resultId text, active int NOT NULL DEFAULT 1, createTime int,
    updateTime int NOT NULL, dirtyTime int, syncedTime int, PRIMARY KEY (id)`,
  ItemFlag: `
    id text, parentId text, name text, symbol text, textColor text, active int DEFAULT 1, syncedTime int,
    PRIMARY KEY (id)`,
  ItemOption: `
    id text, parentId text, itemOptionSetId text, value text, localizationSetId text, sortOrder int,
    icon text, color text, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  ItemOptionSet: `
    id text, syncedTime int, dirtyTime int, companyId text, createTime int, name text, parentId text,
    active int, updateTime int, template int, PRIMARY KEY (id)`,
  ItemResult: `
    id text, completionTime int, fileResultId text, assignmentId text, personId text, swept int DEFAULT 0,
    resultId text, itemTemplateId text, dirtyTime int, locationId text, createTime int, updateTime int,
    resultDouble real, syncedTime int, active int DEFAULT 1, resultText text, sortOrder int, saverId text,
    listInstanceId text, resultString text, systemRecorded int, isDisplayed int, isMarkedNA int,
    PRIMARY KEY (id)`,
  ItemResultHasItemFlag: `
    id text, itemResultId text, itemFlagId text, active int, createTime int, updateTime int,
    locationId text, syncedTime int, conditionStatus int, PRIMARY KEY (id)`,
  ItemResultHasPeripheral: `
    itemResultId text, peripheralId text, locationId text, createTime int, updateTime int, syncedTime int,
    active int, PRIMARY KEY (itemResultId)`,
  ItemResultSubListInstance: `
    id text, itemResultId text, listInstanceId text, ruleActionId text, createdPersonId text,
    locationId text, createTime int, updateTime int, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ItemResultValue: `
    id text, itemResultId text NOT NULL, resultId text, active int NOT NULL DEFAULT 1, createTime int,
    updateTime int NOT NULL, dirtyTime int, syncedTime int, PRIMARY KEY (id)`,
  ItemScore: `
    id text, itemTemplateId text, itemOptionSetId text, resultId text, resultDouble real, score real,
    companyId text, createTime int, updateTime int, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ItemTemplate: `
    id text, parentId text, listId text, type int, text text, localizationSetId text, required int,
    sortOrder int, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    backgroundColor text, fileId text, displayFileInline int, itemOptionSetId text,
    displayOptionsInline int DEFAULT 0, isMultiResult int, filterResultByCurrentUserAccess int,
    resultFormula text, formulaOutputFormat text DEFAULT 'NUMBER', calculatedItemFormula text, unit text,
    minVal real, maxVal real, minVal2 real, maxVal2 real, minVal3 int, maxVal3 int, naType int,
    usePreviousResult int, autoRecordRanges int, autoRecordFoodSafety int, autoRecordAlways int DEFAULT 0,
    allowGalleryImage int DEFAULT 0, manualEntryEnabled int, probeEnabled int, requireProbe int,
    sensorEnabled int, sensorZoneId text, subListTemplateId text, itemTemplateAutoCompleteConditionId text,
    itemTemplateFlagConditionSetId text, PRIMARY KEY (id)`,
  ItemTemplateAutoCompleteCondition: `
    id text, itemFlagParentId text, operator text, numberOfFlags int, resultDouble real, syncedTime int,
    PRIMARY KEY (id)`,
  ItemTemplateConditionalDisplay: `
    id text, operator int, value text, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    resultId text, displayItemTemplateId text, conditionalItemTemplateParentId text,
    displayItemTemplateParentId text, PRIMARY KEY (id)`,
  ItemTemplateFlagCondition: `
    id text, itemTemplateFlagConditionSetId text, condition int, conditionStatus int, syncedTime int,
    PRIMARY KEY (id)`,
  ItemTemplateFlagConditionHasItemFlag: `
    itemTemplateFlagConditionId text, itemFlagParentId text, syncedTime int,
    PRIMARY KEY (itemTemplateFlagConditionId, itemFlagParentId)`,
  ItemTemplateFlagConditionSet: `
    id text, parentId text, active int, createTime int, updateTime int, syncedTime int, companyId text,
    locationId text, contentGroupId text, PRIMARY KEY (id)`,
  ItemTemplateHasFilter: `
    id text, itemTemplateParentId text, filterType text NOT NULL DEFAULT 'AssetTemplate', filterId text,
    active int NOT NULL DEFAULT 1, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  ItemTemplateHasLabel: `
    itemTemplateParentId text, labelId text, active int, companyId text, createTime int, updateTime int,
    syncedTime int, PRIMARY KEY (itemTemplateParentId, labelId)`,
  ItemTemplateSavedValue: `
    id text, itemTemplatePath text, itemTemplateParentId text, lastRecordedValue int, locationId text,
    createTime int, updateTime int, active int, syncedTime int, PRIMARY KEY (id)`,
  LabelMedia: `
    id text, parentId text, name text, width real, height real, printSpeed int, printDarkness int,
    separation text, backgroundId text, active int DEFAULT 1, createTime int, updateTime int,
    syncedTime int, PRIMARY KEY (id)`,
  LabelOption: `
    id text NOT NULL, optionSetId text NOT NULL, name text, value text NOT NULL,
    active int NOT NULL DEFAULT 1, createTime int NOT NULL, updateTime int NOT NULL, syncedTime int,
    PRIMARY KEY (id)`,
  LabelOptionSet: `
    id text NOT NULL, name text NOT NULL, locationId text, contentGroupId text,
    active int NOT NULL DEFAULT 1, createTime int NOT NULL, updateTime int NOT NULL, syncedTime int,
    PRIMARY KEY (id)`,
  LabelPrintData: `
    dateCodeLabelId text NOT NULL, data text NOT NULL, active int NOT NULL DEFAULT 1,
    createTime int NOT NULL, updateTime int NOT NULL, syncedTime int, PRIMARY KEY (dateCodeLabelId)`,
  LastSyncedTimes: `
    id text, timestamp int, PRIMARY KEY (id)`,
  ListFolder: `
    id text, name text, parentId text, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  ListInstance: `
    id text, locationId text, deadline int, completionTime int, submitTime int, hideComplete int,
    incompleteCount int, lateCount int, dirtyTime int, unresolvedNoteCount int, unsweptCount int,
    useForScoring int, createTime int, updateTime int, assignedId text, serverDeleted int DEFAULT 0,
    onTimeCount int, companyId text, syncedTime int, active int DEFAULT 1, date int, bump int,
    submitPersonId text, instanceTitle text, listId text, listTemplateId text, editedAfterSubmit int,
    createPersonId text, displayTime int, parentId text, expireTime int, score int, maxPossibleScore int,
    startTime int, isTopLevel int, rootListInstanceId text, workflowInstanceId text,
    workflowStateInstanceId text, referenceId text, PRIMARY KEY (id)`,
  ListInstanceCorrectiveAction: `
    id text, itemResultId text, syncedTime int, PRIMARY KEY (id)`,
  ListPermission: `
    id text, listId text, groupId text, permissionType int, companyId text, publisherCompanyId text,
    publisherUpdateTime int, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  ListTemplate: `
    id text, locationId text, anytime int, hideComplete int, displayFreqType int, dirtyTime int,
    useForScoring int, displayFreqInterval int, assignedCanCreate int, createTime int, updateTime int,
    manageCanSeeScore int, displayFreqIntervalMonths int, companyId text, syncedTime int,
    active int DEFAULT 1, manageCanCreate int, shareAll int, bump int, isIndividual int, adHoc int,
    sortOrder int, timeToComplete int, title text, assignedCanSeeScore int, displayTime int,
    displayFreqRelInterval int, localizationSetId text, plannedCASourceItemTemplateParentId text,
    shouldPromptAdhocOnCompletion int, promptAdhocOnCompletionTimeToComplete int,
    promptAdhocOnCompletionTimeToCompleteScale text, unscheduledTimeToComplete int,
    unscheduledTimeToCompleteScale text, unscheduledTimeToExpire int, unscheduledTimeToExpireScale text,
    displayListSummary int DEFAULT 0, listFolderId text, listType text, referenceName text,
    allowListInstanceManualEmails int, subListType text, contentGroupId text, PRIMARY KEY (id)`,
  ListTemplateEdge: `
    id text, entryEdgeId text, directedEdgeId text, exitEdgeId text, startListTemplateId text,
    endListTemplateId text, hops int, updateTime int, active int, syncedTime int, PRIMARY KEY (id)`,
  ListTemplateHasItemAttribute: `
    listTemplateId text, itemTemplateParentId text, type text, active int DEFAULT 1, syncedTime int,
    PRIMARY KEY (listTemplateId, itemTemplateParentId, type)`,
  ListTemplateHasItemTemplate: `
    listTemplateId text, parentItemTemplateId text, syncedTime int,
    PRIMARY KEY (listTemplateId, parentItemTemplateId)`,
  LocalizationSet: `
    id text, exportDescription text, companyId text, locationId text, createTime int, updateTime int,
    active int, syncedTime int, PRIMARY KEY (id)`,
  LocalizationText: `
    localizationSetId text, languageId text, localizedText text, companyId text, createTime int,
    updateTime int, active int, syncedTime int, PRIMARY KEY (localizationSetId, languageId)`,
  Location: `
    id text, syncedTime int, dirtyTime int, phoneNumber text, companyId text, state text,
    contentGroupId text, earlyListsTime int, subscriptionId text, createTime int, logoId text, name text,
    streetAddress text, salesRevenue real, active int DEFAULT 1, updateTime int, autoGenerateLists int,
    zip text, city text, timezone text, brand text, taxable int, PRIMARY KEY (id)`,
  MobileAppCommand: `
    id text, type text, targetDeviceId text, locationId text, status text, data text, result text,
    errorCode text, createTime int, updateTime int, completionTime int, active int DEFAULT 1,
    receivedTime int, syncedTime int, PRIMARY KEY (id)`,
  MobileCarrier: `
    id text, name text, syncedTime int, updateTime int, dirtyTime int, active int, emailDomain text,
    createTime int, displayName text, PRIMARY KEY (id)`,
  Note: `
    id text, body text, dirtyTime int, syncedTime int, companyId text, linkType int, attachmentId text,
    deviceId text, createTime int, linkId text, flagged int, active int DEFAULT 1, authorId text,
    dummyColumn text, updateTime int, itemId text, visibleInLogbook int DEFAULT 1, locationId text,
    resolverId text, resolveTime int, deleterId text, PRIMARY KEY (id)`,
  NoteAction: `
    id text, body text, dirtyTime int, syncedTime int, attachmentId text, createTime int, noteId text,
    flagged int, active int DEFAULT 1, authorId text, updateTime int, locationId text, PRIMARY KEY (id)`,
  NoteReader: `
    id text, noteId text, readerId text, createTime int, updateTime int, active int DEFAULT 1,
    syncedTime int, PRIMARY KEY (id)`,
  Notification: `
    id text, locationId text, companyId text, listTemplateId text, groupId text, contentGroupId text,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  NotificationHasGroup: `
    id text, notificationId text, groupId text, createTime int, updateTime int, active int, syncedTime int,
    PRIMARY KEY (id)`,
  NotificationHasMethod: `
    notificationId text, methodId text, createTime int, updateTime int, active int, contentGroupId text,
    locationId text, syncedTime int, PRIMARY KEY (notificationId, methodId)`,
  NotificationHasPerson: `
    id text, notificationId text, personId text, createTime int, updateTime int, active int, syncedTime int,
    PRIMARY KEY (id)`,
  NotificationHasType: `
    notificationId text, typeId text, createTime int, updateTime int, active int, contentGroupId text,
    locationId text, syncedTime int, PRIMARY KEY (notificationId, typeId)`,
  OvertimeLevel: `
    id text, name text, updateTime int, dirtyTime int, color int, hourThreshold int, active int,
    createTime int, syncedTime int, payrateMultiplier int, PRIMARY KEY (id)`,
  Peripheral: `
    id text, serial text, uuid text, name text, descriptor text, type int, createTime int, updateTime int,
    active int DEFAULT 1, locationId text, syncedTime int, PRIMARY KEY (id)`,
  Person: `
    id text, adminAccess int, idCode text, dirtyTime int, orgName text, orgTitle text, updateTime int,
    timeout int, createTime int, personHasContentGroupId text, firstName text, lastPromptedForPhoto int,
    companyId text, syncedTime int, active int DEFAULT 1, lastLogin int, pin text, lastName text,
    photoId text, cachedTimeout int, preferredLanguage text, language text, updatedByUserId text,
    deactivatedByUserId text, userId text, hidden int DEFAULT 0, notificationMethods int DEFAULT 0,
    protected int, PRIMARY KEY (id)`,
  Person_Has_File: `
    id text, updateTime int, companyId text, locationId text, dirtyTime int, fileId text,
    active int DEFAULT 1, createTime int, personId text, syncedTime int, PRIMARY KEY (id)`,
  Person_Has_Group: `
    id text, personId text, groupId text, locationId text, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, PRIMARY KEY (id)`,
  PersonNote: `
    id text, syncedTime int, dirtyTime int, companyId text, note text, createTime int, name text,
    active int, personId text, updateTime int, PRIMARY KEY (id)`,
  Phone: `
    id text, personId text, companyId text, number int, mobileCarrierId text, "primary" int,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  PhysicalDevice: `
    id text, pushToken text, userId text, platform text, createTime int NOT NULL, updateTime int NOT NULL,
    active int NOT NULL DEFAULT 1, syncedTime int, tarvoLauncherVersion text, PRIMARY KEY (id)`,
  PrepList: `
    id text, syncedTime int, dirtyTime int, name text, salesRevenue int, locationId text, active int,
    createTime int, updateTime int, PRIMARY KEY (id)`,
  PrepListFormula: `
    id text, prepListId text, dateCodeId text, locationId text, companyId text, minUnits real,
    numUnits real, sales real, round text, shouldPrint int, sortOrder int, active int DEFAULT 1,
    createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  Printer: `
    id text, active int DEFAULT 1, name text, serial text, manufacturer text, model text, firmware text,
    ipAddress text, labelHorizontalOffset int, labelOrientation text, labelSize text,
    labelVerticalOffset int, port int, darkness int, speed int, connectionType text, backupPrinterId text,
    locationId text, createTime int, updateTime int, syncedTime int, isDefault int DEFAULT 0,
    isShared int NOT NULL DEFAULT 0, lastSuccessfulPrint int, lastFailedPrint int, dpi int,
    lastKnownStatus text, lastStatusCheckTime int, labelMediaId text, separation text, PRIMARY KEY (id)`,
  Product: `
    id text NOT NULL, name text NOT NULL, locationId text, createTime int, updateTime int NOT NULL,
    active int NOT NULL DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ProductHasWorkflow: `
    id text NOT NULL, workflowParentId text NOT NULL, productId text, isDefault int NOT NULL DEFAULT 0,
    updatedByPersonId text, createTime int, updateTime int NOT NULL, active int NOT NULL DEFAULT 1,
    syncedTime int, PRIMARY KEY (id)`,
  ProductVariable: `
    id text, productId text, key text, value text, active int DEFAULT 1, createTime int, updateTime int,
    syncedTime int, PRIMARY KEY (id)`,
  Rule: `
    id text, syncedTime int, dirtyTime int, name text, createTime int, updateTime int, active int,
    PRIMARY KEY (id)`,
  RuleAction: `
    id text, ruleId text, type int, variables text, required int, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, PRIMARY KEY (id)`,
  RuleHasEntity: `
    id text, syncedTime int, dirtyTime int, ruleId text NOT NULL, entityType int, entityId text,
    createTime int, updateTime int, active int, PRIMARY KEY (id)`,
  Scenario: `
    id text NOT NULL, syncedTime int, dirtyTime int, createTime int NOT NULL, updateTime int NOT NULL,
    name text NOT NULL, active int NOT NULL DEFAULT 1, companyId text NOT NULL, locationId text,
    PRIMARY KEY (id)`,
  ScenarioCondition: `
    id text, scenarioId text, companyId text, readingType int, reading real, secondReading real,
    behavior text, duration int, durationInterval text, immutable int, unit text, active int DEFAULT 1,
    createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  ScenarioEvent: `
    id text, scenarioId text, sensorHubId text, sensorZoneId text, companyId text, locationId text,
    description text, startTime int, endTime int, startedTime int, endedTime int, serverStopped int,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  ScheduleAvailability: `
    id text, companyId text, locationId text, repetitionId text, personId text, approverId text,
    approveTime int, approved int, type int, allDay int, startTime int, endTime int, active int DEFAULT 1,
    createTime int, updateTime int, reason text, approverReason text, syncedTime int, PRIMARY KEY (id)`,
  ScheduleAvailabilityOccurrence: `
    id text, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ScheduleEvent: `
    id text, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ScheduleShift: `
    id text, parentId text, personId text, groupId text, startTime int, endTime int,
    currentPublishedVersion int, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  ScheduleShiftActivity: `
    id text, scheduleShiftId text, type int, paid int, minutes int, scheduledStartTime int,
    scheduledEndTime int, active int DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (id)`,
  Sensor: `
    id text NOT NULL, syncedTime int, dirtyTime int, createTime int NOT NULL, updateTime int NOT NULL,
    types int NOT NULL, companyId text NOT NULL, active int NOT NULL DEFAULT 1, PRIMARY KEY (id)`,
  SensorHub: `
    id text, syncedTime int, dirtyTime int, companyId text, locationId text, name text, macAddress text,
    ssid text, ipAddress text, authTime int, active int DEFAULT 1, createTime int, updateTime int,
    password text, passwordSalt text, lastConfigureTime int, PRIMARY KEY (id)`,
  SensorZone: `
    id text NOT NULL, syncedTime int, dirtyTime int, createTime int NOT NULL, companyId text NOT NULL,
    updateTime int, locationId text, contentGroupId text, active int NOT NULL DEFAULT 1, name text NOT NULL,
    PRIMARY KEY (id)`,
  SensorZoneInstance: `
    id text, sensorZoneId text, sensorId text, locationId text, type int, lastReadTime int,
    active int DEFAULT 1, createTime int, updateTime int, syncedTime int, simulation int NOT NULL DEFAULT 0,
    simulationSensitivity int NOT NULL DEFAULT 0, PRIMARY KEY (id)`,
  SensorZoneInstanceReading: `
    id text, sensorZoneInstanceId text, type int, value real, readingTime int, active int DEFAULT 1,
    createTime int, updateTime int, syncedTime int, PRIMARY KEY (id)`,
  SharedConstant: `
    id text NOT NULL, parentId text NOT NULL, name text, description text, value text, createTime int,
    updateTime int NOT NULL, active int NOT NULL DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  ShiftActivity: `
    id text, clockPunchId text, scheduleShiftActivityId text, scheduleShiftId text, editPersonId text,
    parentId text, type int, startTime int, endTime int, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, inPhotoId text, outPhotoId text, manualStartNote text,
    manualEndNote text, PRIMARY KEY (id)`,
  Station: `
    id text, name text, isActive int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  SupportArticle: `
    id text, locale text, name text, url text, tags text, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, PRIMARY KEY (id, locale)`,
  Unit: `
    id text, name text, type int, updateTime int, dirtyTime int, isPrefix int, active int, createTime int,
    syncedTime int, PRIMARY KEY (id)`,
  Workflow: `
    id text, parentId text, name text, description text, icon text, active int DEFAULT 1, createTime int,
    updateTime int, syncedTime int, unitId text, PRIMARY KEY (id)`,
  WorkflowInstance: `
    id text, batchId text, workflowId text, productId text, locationId text,
    currentWorkflowStateInstanceId text, status text, startTime int, endTime int, nextCheckTime int,
    startedByPersonId text, endedByPersonId text, lastValue text, totalStatesCount int,
    currentStateNumber int, sensorZoneInstanceId text, createdByPersonId text, updatedByPersonId text,
    createTime int, updateTime int, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  WorkflowState: `
    id text, parentId text, workflowParentId text, listTemplateId text, name text, type text, taskType text,
    allowedRepeats int, targetTimeMinutes int, earlyTimeMinutes int, lateTimeMinutes int,
    updatedByPersonId text, createTime int, updateTime int, active int DEFAULT 1, syncedTime int,
    PRIMARY KEY (id)`,
  WorkflowStateCondition: `
    id text, workflowStateParentId text, resolutionType text, operator text, expectedResult real,
    itemTemplateParentId text, active int DEFAULT 1, syncedTime int, PRIMARY KEY (id)`,
  WorkflowStateInstance: `
    id text, workflowInstanceId text, syncedTime int, PRIMARY KEY (id)`,
  WorkflowStateInstanceHasCondition: `
    workflowStateInstanceId text NOT NULL, workflowStateConditionId text NOT NULL,
    active int NOT NULL DEFAULT 1, createTime int, updateTime int, syncedTime int,
    PRIMARY KEY (workflowStateInstanceId, workflowStateConditionId)`,
  WorkOrderInstance: `
    id text, locationId text, deadline int, completionTime int, submitTime int, hideComplete int,
    incompleteCount int, lateCount int, dirtyTime int, unresolvedNoteCount int, unsweptCount int,
    useForScoring int, createTime int, updateTime int, assignedId text, serverDeleted int DEFAULT 0,
    onTimeCount int, companyId text, syncedTime int, active int DEFAULT 1, date int, bump int,
    submitPersonId text, instanceTitle text, listId text, listTemplateId text, editedAfterSubmit int,
    createPersonId text, displayTime int, parentId text, expireTime int, score int, maxPossibleScore int,
    startTime int, isTopLevel int, rootListInstanceId text, workflowInstanceId text,
    workflowStateInstanceId text, referenceId text, contentGroupId text, PRIMARY KEY (id)`,
  WorkOrderInstanceProperty: `
    id text, completionTime int, fileResultId text, assignmentId text, personId text, swept int DEFAULT 0,
    resultId text, itemTemplateId text, dirtyTime int, locationId text, createTime int, updateTime int,
    resultDouble real, syncedTime int, active int DEFAULT 1, resultText text, sortOrder int, saverId text,
    listInstanceId text, resultString text, systemRecorded int, isDisplayed int, isMarkedNA int,
    PRIMARY KEY (id)`,
  WorkOrderInstanceHasPropertyAttribute: `
    id text, listInstanceId text, itemResultId text, type text, active int NOT NULL DEFAULT 1,
    createTime int, updateTime int, syncedTime int, dirtyTime int, PRIMARY KEY (id)`,
};

/** The table and columns of each index. */
export const firstIndexes: Readonly<Record<string, string>> = {
  AdHocItemTemplate_listTemplateId: "AdHocItemTemplate (listTemplateId)",
  AnnouncementConfirmation_announcementId: "AnnouncementConfirmation (announcementId)",
  AnnouncementOption_questionId: "AnnouncementOption (questionId)",
  AnnouncementQuestion_announcementId: "AnnouncementQuestion (announcementId)",
  AssetInstance_listId: "AssetInstance (listId)",
  AssetInstance_parentId: "AssetInstance (parentId)",
  AssetInstance_workflowInstanceId: "AssetInstance (workflowInstanceId)",
  AssetInstanceProperty_assignmentId: "AssetInstanceProperty (assignmentId)",
  AssetInstanceProperty_itemTemplateId: "AssetInstanceProperty (itemTemplateId)",
  AssetInstanceProperty_listInstanceId: "AssetInstanceProperty (listInstanceId)",
  ClockPunch_personId: "ClockPunch (personId)",
  ClockPunch_parentId: "ClockPunch (parentId)",
  ClockPunchHasFlag_clockPunchParentId: "ClockPunchHasFlag (clockPunchParentId)",
  dateCode_externalLabelId: "DateCode (externalLabelId)",
  dateCode_productName: "DateCode (productName)",
  dateCode_dateCodeCategory: "DateCode (dateCodeCategoryId)",
  DateCode_parentTemplateId: "DateCode (parentTemplateId)",
  DateCodeBatch_categoryId: "DateCodeBatch (categoryId)",
  DateCodeBatchHasDateCode_dateCodeId: "DateCodeBatchHasDateCode (dateCodeId)",
  DateCodeCategoryHasGroup_dateCodeCategoryId: "DateCodeCategoryHasGroup (dateCodeCategoryId)",
  DateCodeHasCategory_dateCodeId: "DateCodeHasCategory (dateCodeId)",
  DateCodeHasCategory_dateCodeCategoryId_and_dateCodeId:
    "DateCodeHasCategory (dateCodeCategoryId, dateCodeId)",
  DateCodeLabel_dateCodeId: "DateCodeLabel (dateCodeId)",
  DateCodeTemplate_parentId: "DateCodeTemplate (parentId)",
  DateCodeUsesPrepList_dateCodeId: "DateCodeUsesPrepList (dateCodeId)",
  DeviceHasPrinter_deviceId: "DeviceHasPrinter (deviceId)",
  DeviceHasPrinter_printerId: "DeviceHasPrinter (printerId)",
  Email_personId: "Email (personId)",
  File_local: "File (local)",
  GroupLocationSettings_groupId: "GroupLocationSettings (groupId)",
  InformationFile_informationId_fileId: "InformationFile (informationId, fileId)",
  InformationSubcategory_categoryId: "InformationSubcategory (categoryId)",
  InformationSubcategory_Has_Group_informationId: "InformationSubcategory_Has_Group (informationId)",
  ItemAssignment_itemTemplateId: "ItemAssignment (itemTemplateId)",
  ItemAudit_listInstanceId_itemTemplateId: "ItemAudit (listInstanceId, itemTemplateId)",
  ItemAuditValue_itemAuditId: "ItemAuditValue (itemAuditId)",
  ItemFlag_parentId: "ItemFlag (parentId)",
  ItemOption_parentId: "ItemOption (parentId)",
  ItemOption_itemOptionSetId: "ItemOption (itemOptionSetId)",
  ItemOptionSet_company: "ItemOptionSet (companyId)",
  ItemOptionSet_parent: "ItemOptionSet (parentId)",
  ItemResult_assignmentId: "ItemResult (assignmentId)",
  ItemResult_itemTemplateId: "ItemResult (itemTemplateId)",
  ItemResult_listInstanceId: "ItemResult (listInstanceId)",
  ItemResultHasItemFlag_itemResultId: "ItemResultHasItemFlag (itemResultId)",
  ItemResultHasItemFlag_itemFlagId: "ItemResultHasItemFlag (itemFlagId)",
  ItemResultSubListInstance_itemResultId: "ItemResultSubListInstance (itemResultId)",
  ItemResultSubListInstance_listInstanceId: "ItemResultSubListInstance (listInstanceId)",
  ItemResultValue_itemResultId: "ItemResultValue (itemResultId)",
  ItemScore_itemTemplateId: "ItemScore (itemTemplateId)",
  ItemScore_resultId: "ItemScore (resultId)",
  ItemTemplate_parentId: "ItemTemplate (parentId)",
  ItemTemplate_listId: "ItemTemplate (listId)",
  ItemTemplate_itemOptionSetId: "ItemTemplate (itemOptionSetId)",
  ItemTemplateConditionalDisplay_conditionalItemTemplateParentId:
    "ItemTemplateConditionalDisplay (conditionalItemTemplateParentId)",
  ItemTemplateConditionalDisplay_displayItemTemplateParentId:
    "ItemTemplateConditionalDisplay (displayItemTemplateParentId)",
  ItemTemplateFlagCondition_itemTemplateFlagConditionSetId:
    "ItemTemplateFlagCondition (itemTemplateFlagConditionSetId)",
  ItemTemplateFlagConditionSet_parentId: "ItemTemplateFlagConditionSet (parentId)",
  ItemTemplateHasFilter_itemTemplateParentId: "ItemTemplateHasFilter (itemTemplateParentId)",
  ItemTemplateSavedValue_itemTemplatePath: "ItemTemplateSavedValue (itemTemplatePath)",
  LabelMedia_parentId: "LabelMedia (parentId)",
  LabelOption_optionSetId: "LabelOption (optionSetId)",
  ListFolder_parentId: "ListFolder (parentId)",
  ListInstance_listId: "ListInstance (listId)",
  ListInstance_parentId: "ListInstance (parentId)",
  ListInstance_workflowInstanceId: "ListInstance (workflowInstanceId)",
  ListInstanceCorrectiveAction_itemResultId: "ListInstanceCorrectiveAction (itemResultId)",
  ListPermission_listId: "ListPermission (listId)",
  ListPermission_groupId: "ListPermission (groupId)",
  ListTemplate_listFolderId: "ListTemplate (listFolderId)",
  ListTemplateEdge_startListTemplateId: "ListTemplateEdge (startListTemplateId)",
  ListTemplateHasItemTemplate_parentItemTemplateId: "ListTemplateHasItemTemplate (parentItemTemplateId)",
  Note_createTime: "Note (createTime)",
  Note_linkId: "Note (linkId)",
  NoteAction_noteId: "NoteAction (noteId)",
  NoteReader_noteId: "NoteReader (noteId)",
  Notification_listTemplateId: "Notification (listTemplateId)",
  Peripheral_serial: "Peripheral (serial)",
  Peripheral_uuid: "Peripheral (uuid)",
  Person_Has_File_personId: "Person_Has_File (personId)",
  Person_Has_Group_personId: "Person_Has_Group (personId)",
  Person_Has_Group_groupId: "Person_Has_Group (groupId)",
  PersonNote_company: "PersonNote (companyId)",
  PersonNote_person: "PersonNote (personId)",
  Phone_personId: "Phone (personId)",
  PrepListFormula_prepListId: "PrepListFormula (prepListId)",
  PrepListFormula_dateCodeId: "PrepListFormula (dateCodeId)",
  ProductHasWorkflow_productId: "ProductHasWorkflow (productId)",
  ProductVariable_productId: "ProductVariable (productId)",
  ProductVariable_key_active: "ProductVariable (key, active)",
  ProductVariable_productId_active_updateTime: "ProductVariable (productId, active, updateTime)",
  RuleAction_ruleId: "RuleAction (ruleId)",
  RuleHasEntity_ruleId: "RuleHasEntity (ruleId)",
  RuleHasEntity_entityId: "RuleHasEntity (entityId)",
  ScenarioCondition_scenarioId: "ScenarioCondition (scenarioId)",
  ScenarioEvent_sensorHubId: "ScenarioEvent (sensorHubId)",
  ScenarioEvent_sensorZoneId: "ScenarioEvent (sensorZoneId)",
  ScheduleShift_parentId: "ScheduleShift (parentId)",
  ScheduleShift_personId: "ScheduleShift (personId)",
  ScheduleShiftActivity_scheduleShiftId: "ScheduleShiftActivity (scheduleShiftId)",
  SensorZoneInstance_sensorZoneId: "SensorZoneInstance (sensorZoneId)",
  SensorZoneInstanceReading_sensorZoneInstanceId: "SensorZoneInstanceReading (sensorZoneInstanceId)",
  ShiftActivity_clockPunchId: "ShiftActivity (clockPunchId)",
  Workflow_parentId: "Workflow (parentId)",
  WorkflowInstance_workflowId: "WorkflowInstance (workflowId)",
  WorkflowState_workflowParentId: "WorkflowState (workflowParentId)",
  WorkflowStateCondition_workflowStateParentId: "WorkflowStateCondition (workflowStateParentId)",
  WorkflowStateInstance_workflowInstanceId: "WorkflowStateInstance (workflowInstanceId)",
  WorkOrderInstance_listId: "WorkOrderInstance (listId)",
  WorkOrderInstance_parentId: "WorkOrderInstance (parentId)",
  WorkOrderInstance_workflowInstanceId: "WorkOrderInstance (workflowInstanceId)",
  WorkOrderInstanceProperty_assignmentId: "WorkOrderInstanceProperty (assignmentId)",
  WorkOrderInstanceProperty_itemTemplateId: "WorkOrderInstanceProperty (itemTemplateId)",
  WorkOrderInstanceProperty_listInstanceId: "WorkOrderInstanceProperty (listInstanceId)",
  WorkOrderInstanceHasPropertyAttribute_listInstanceId:
    "WorkOrderInstanceHasPropertyAttribute (listInstanceId)",
  WorkOrderInstanceHasPropertyAttribute_itemResultId: "WorkOrderInstanceHasPropertyAttribute (itemResultId)",
};
