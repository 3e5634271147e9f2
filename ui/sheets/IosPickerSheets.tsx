/** Android and browsers show dialogs of their own for `pickDate` and `pickTime`. */
export const IosPickerSheets = () => null
