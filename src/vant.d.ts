/** Vant's controls as templates know them; the build imports each where it is used, with its styles. */
import type * as vant from 'vant'

declare module 'vue' {
  interface GlobalComponents {
    VanBadge: typeof vant.Badge
    VanButton: typeof vant.Button
    VanCell: typeof vant.Cell
    VanCellGroup: typeof vant.CellGroup
    VanCheckbox: typeof vant.Checkbox
    VanCheckboxGroup: typeof vant.CheckboxGroup
    VanCollapse: typeof vant.Collapse
    VanCollapseItem: typeof vant.CollapseItem
    VanDivider: typeof vant.Divider
    VanField: typeof vant.Field
    VanFloatingPanel: typeof vant.FloatingPanel
    VanGrid: typeof vant.Grid
    VanGridItem: typeof vant.GridItem
    VanIcon: typeof vant.Icon
    VanImage: typeof vant.Image
    VanList: typeof vant.List
    VanLoading: typeof vant.Loading
    VanNoticeBar: typeof vant.NoticeBar
    VanPicker: typeof vant.Picker
    VanPickerGroup: typeof vant.PickerGroup
    VanPopover: typeof vant.Popover
    VanPopup: typeof vant.Popup
    VanProgress: typeof vant.Progress
    VanRadio: typeof vant.Radio
    VanRadioGroup: typeof vant.RadioGroup
    VanRate: typeof vant.Rate
    VanSearch: typeof vant.Search
    VanSidebar: typeof vant.Sidebar
    VanSidebarItem: typeof vant.SidebarItem
    VanSignature: typeof vant.Signature
    VanSlider: typeof vant.Slider
    VanStepper: typeof vant.Stepper
    VanSwipe: typeof vant.Swipe
    VanSwipeCell: typeof vant.SwipeCell
    VanSwipeItem: typeof vant.SwipeItem
    VanSwitch: typeof vant.Switch
    VanTab: typeof vant.Tab
    VanTabs: typeof vant.Tabs
    VanTag: typeof vant.Tag
    VanTextEllipsis: typeof vant.TextEllipsis
  }
}
