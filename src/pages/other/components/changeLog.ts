/** What has changed for the user in each version, newest first. Not translated, since it is written for the company's own staff. */
export const changeLog: { version: string; days: { date: string; changes: string[] }[] }[] = [
  {
    version: 'v1.1.55', days: [
      { date: '2026.12.22', changes: ['全新的手机端：登录、首页、菜单与设置', '商品、购物车与下单', '标签模板设计与蓝牙打印', '扫码计件与扫码入库'] },
      {
        date: '2026.12.23', changes: [
          '连续扫码时不漏扫、不重复计数，结果以红绿横条显示', '网络中断后订单不会重复提交', '长列表滚动更流畅', '计件记录、工资汇总与生产看板', '统计图表与经营看板',
        ],
      },
    ],
  },
]
