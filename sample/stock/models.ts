/*
 * Answers the three steps of choosing a car model: brands, then the series of a brand, then the
 * models of a series. The lists are flattened once from a fixed catalogue when the module loads.
 * Ids are worked out from positions in the catalogue, and each level carries the id of the level
 * above, by which the routes filter.
 */
import { Hono } from 'hono'
import type { CarBrand, CarModel, CarSeries } from '@/api/lookups'
import { ok } from '../kit/answers'
import { same } from '../kit/rows'

type Series = [name: string, maker: string, trims: string[]]

/**
 * Brands in order of their letter. Putting one in the middle shifts the ids of those after it, and
 * of their series and models.
 */
const catalogue: [letter: string, brand: string, series: Series[]][] = [
  ['C', '澄野', [['Mini', '澄野新能源', ['2023款 舒适版', '2024款 长续航版']]]],
  ['C', '长汀', [['V6', '长汀商用车', ['2020款 1.5L 七座版']]]],
  ['H', '禾骏', [['H2', '禾骏汽车', ['2018款 1.6L 手动精英型', '2020款 1.4T 自动豪华型']]]],
  [
    'L',
    '砺远',
    [
      ['X5', '砺远汽车', ['2019款 2.0T 柴油两驱精英版']],
      ['X7', '砺远汽车', ['2020款 2.0T 四驱尊享版 7座 国六', '2022款 2.0T 四驱旗舰版']],
    ],
  ],
  [
    'M',
    '沐川',
    [
      ['E3', '沐川汽车', ['2022款 1.5L 混动豪华型']],
      ['GT', '沐川(进口)', ['2021款 3.0T 双门轿跑']],
      [
        'E5',
        '沐川汽车',
        ['2019款 1.5T 手动舒适型', '2021款 1.5T 自动旗舰型', '2020款 1.5T 自动精英型', '2021款 1.5T 自动豪华型'],
      ],
    ],
  ],
  ['Y', '云岫', [['S1', '云岫汽车', ['2024款 纯电四驱版']]]],
]

const brands = catalogue.map(([brandFirstLetter, carBrandName], at): CarBrand => ({
  brandFirstLetter,
  carBrandName,
  carBrandId: at + 1,
}))

/**
 * The third series of the fifth brand gets 5 * 10 + 2 = 52. One digit is left for the position, so
 * an eleventh series would run into the next brand's ids.
 */
const series = catalogue.flatMap(([, brand, own], at) =>
  own.map(([name, carFctName, trims], number) => ({
    row: {
      carBrandId: at + 1,
      carSeriesId: (at + 1) * 10 + number,
      seriesName: brand + name,
      carFctName,
    } satisfies CarSeries,
    trims,
  })),
)

/**
 * The second trim of series 52 becomes 521. A trim has to begin with its four-digit year, which is
 * cut out here.
 */
const models = series.flatMap(({ row: { carSeriesId, seriesName }, trims }) =>
  trims.map((trim, at) => ({
    carSeriesId,
    carModelId: carSeriesId * 10 + at,
    modelYear: trim.slice(0, 4),
    modelName: `${seriesName} ${trim}`,
  })),
)

export default new Hono()
  .post('/purcSubmit/carBrand/listQuery', (c) => ok(c, brands))
  .post('/purcSubmit/carSerial/listQuery', async (c) => {
    const { carBrandId } = await c.req.json()
    // An unknown brand gives an empty list and no refusal.
    return ok(
      c,
      series.flatMap(({ row }) => (same(carBrandId, row.carBrandId) ? row : [])),
    )
  })
  .post('/purcSubmit/carModel/listQuery', async (c) => {
    const { carSeriesId } = await c.req.json()
    return ok<CarModel[]>(
      c,
      models.filter((model) => same(carSeriesId, model.carSeriesId)),
    )
  })
