/*
 * Answers the lookup of regions with a fixed tree of provinces, cities and zones, built once when
 * the module loads.
 */
import { Hono } from 'hono'
import type { RegionProvince } from '@/api/lookups'
import { ok } from './kit/answers'

const tree = {
  江苏省: {
    南京市: '玄武区 秦淮区 建邺区 鼓楼区 江宁区',
    苏州市: '姑苏区 虎丘区 吴中区 相城区 吴江区 昆山市',
    无锡市: '梁溪区 滨湖区 新吴区 江阴市',
  },
  浙江省: { 杭州市: '上城区 拱墅区 西湖区 滨江区 余杭区', 宁波市: '海曙区 江北区 鄞州区' },
  上海市: { 上海市: '黄浦区 徐汇区 闵行区 嘉定区 浦东新区' },
  广东省: { 广州市: '越秀区 天河区 白云区', 深圳市: '福田区 南山区 宝安区', 东莞市: '' },
  内蒙古自治区: { 呼和浩特市: '新城区 赛罕区 和林格尔县', 呼伦贝尔市: '海拉尔区 莫力达瓦达斡尔族自治旗' },
}

/**
 * Zones are split at white space. Text without any word gives no match, hence the fallback to an
 * empty list.
 */
const regions = Object.entries(tree).map(([provinceName, cities]): RegionProvince => ({
  provinceName,
  cityRespVos: Object.entries(cities).map(([cityName, zones]) => ({ cityName, zoneName: zones.match(/\S+/g) ?? [] })),
}))

export default new Hono().post('/pubbase/pc/cityName/listQuery', (c) => ok(c, regions))
